import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { TaskCompleteInfo } from './TaskCompleteInfo'
import { TaskInfo } from './TaskInfo'
import { TaskNews } from './taskMessages'

/** Updates accepted and finished tasks. The first message after a login lists all of them. */
export function taskUpdateReturn(bytes: ByteArray, isFirst: boolean) {
  for (let left = bytes.readInt(); left > 0; left--) {
    // Skips the group, which may be wrong. The one in the task's table row is used.
    bytes.readInt()
    const taskId = bytes.readInt()
    const isSubmitted = bytes.readBoolean()
    if (isSubmitted) readSubmittedTask(taskId, bytes)
    else readTask(taskId, bytes, isFirst)
  }
  if (!isFirst) return
  gameData.taskList.checkAutoAccept()
  facade.dispatcher.tell(EventNames.common_taskSubmit)
}

/** Forgets the tasks of some chains, which begin anew with a new day or round. */
export function taskResetReturn(bytes: ByteArray) {
  for (let left = bytes.readInt(); left > 0; left--) {
    removeGroup(bytes.readInt())
    // Skips an unused number.
    bytes.readInt()
  }
  facade.dispatcher.tell(EventNames.common_taskSubmit)
}

function readSubmittedTask(taskId: number, bytes: ByteArray) {
  const task = new TaskCompleteInfo()
  task.setTaskId(taskId)
  task.isNewSubmit = bytes.readByte() === TaskNews.submitted
  task.finishDate = bytes.readInt()
  const template = task.getTemplate()
  removeGroup(template?.groupId)
  gameData.taskList.addCompleteTask(task)
  if (!task.isNewSubmit) return
  closeNpcPanel(template?.finishNpc)
  facade.dispatcher.tell(EventNames.common_taskSubmit, taskId)
  if (template?.isAuto) gameData.allTemplates.taskTemplateList.handleSubmitTrigger(taskId)
  if (template?.isAutoAccept()) gameData.taskList.checkAutoAccept()
}

function readTask(taskId: number, bytes: ByteArray, isFirst: boolean) {
  const known = gameData.taskList.getTask(taskId)
  const task = known ?? new TaskInfo()
  if (!known) {
    task.setTaskId(taskId)
    removeGroup(task.getTemplate()?.groupId)
    gameData.taskList.addTask(task)
  }
  task.isNewAccept = bytes.readByte() === TaskNews.accepted
  if (task.isNewAccept) closeNpcPanel(task.getTemplate()?.acceptNpc)
  task.setNeedCounts(bytes.readString(), !isFirst)
  task.updateState(isFirst)
  if (task.isNewAccept) facade.dispatcher.tell(EventNames.common_taskAccept, task)
}

/** If the player has talked to the NPC again before the answer arrived, the panel still offers the old task. */
function closeNpcPanel(npcId = 0) {
  if (npcId > 0) facade.layerManager.hideNpcPanel()
}

/** Removes the chain's previous task, since the player has one task of a chain at a time. */
function removeGroup(groupId: number | undefined) {
  if (groupId === undefined) return
  gameData.taskList.removeTaskByGroupId(groupId)
  gameData.taskList.removeCompleteTaskByGroupId(groupId)
}
