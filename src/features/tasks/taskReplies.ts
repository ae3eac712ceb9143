import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { TaskCompleteInfo } from './TaskCompleteInfo'
import { TaskInfo } from './TaskInfo'
import { TaskNews } from './taskMessages'

/** Tasks were accepted, went on or were handed in. The first message after a login is no news. */
export function taskUpdateReturn(bytes: ByteArray, isFirst: boolean) {
  for (let left = bytes.readInt(); left > 0; left--) {
    // The group that is sent may differ from the one in the task's row, which counts.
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

/** A new day or round: the groups begin anew. */
export function taskResetReturn(bytes: ByteArray) {
  for (let left = bytes.readInt(); left > 0; left--) {
    removeGroup(bytes.readInt())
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
  endTalk(template?.finishNpc)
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
  if (task.isNewAccept) endTalk(task.getTemplate()?.acceptNpc)
  task.setNeedCounts(bytes.readString(), !isFirst)
  task.updateState(isFirst)
  if (task.isNewAccept) facade.dispatcher.tell(EventNames.common_taskAccept, task)
}

/** Who came back before the answer was there is offered what is over. */
function endTalk(npcId = 0) {
  if (npcId > 0) facade.layerManager.hideNpcPanel()
}

/** A chain has one task at a time. */
function removeGroup(groupId: number | undefined) {
  if (groupId === undefined) return
  gameData.taskList.removeTaskByGroupId(groupId)
  gameData.taskList.removeCompleteTaskByGroupId(groupId)
}
