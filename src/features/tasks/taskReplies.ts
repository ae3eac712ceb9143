import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { TaskCompleteInfo } from './TaskCompleteInfo'
import { TaskInfo } from './TaskInfo'
import { resetChainsReply, TaskChange, type TaskUpdate, tasksReply } from './taskMessages'

/** Updates accepted and finished tasks. The first message after a login lists all of them. */
export function taskUpdateReturn(bytes: ByteArray, isFirst: boolean) {
  const { tasks } = tasksReply.read(bytes)
  for (const update of tasks) {
    if (update.isSubmitted) addCompleteTask(update)
    else updateTask(update, isFirst)
  }
  if (!isFirst) return
  gameData.taskList.checkAutoAccept()
  facade.dispatcher.tell(EventNames.common_taskSubmit)
}

/** Forgets the tasks of some chains, which begin anew with a new day or round. */
export function taskResetReturn(bytes: ByteArray) {
  const { chains } = resetChainsReply.read(bytes)
  for (const { groupId } of chains) removeChain(groupId)
  facade.dispatcher.tell(EventNames.common_taskSubmit)
}

function addCompleteTask({ taskId, change, finishDate }: TaskUpdate) {
  const task = new TaskCompleteInfo()
  task.setTaskId(taskId)
  task.isNewSubmit = change === TaskChange.submitted
  task.finishDate = finishDate
  removeChain(task.getTemplate()?.groupId)
  gameData.taskList.addCompleteTask(task)
  if (task.isNewSubmit) continueAfterSubmit(task)
}

/** Reacts to a task that the player has handed in just now. */
function continueAfterSubmit(task: TaskCompleteInfo) {
  const { taskId } = task
  const template = task.getTemplate()
  closeNpcPanel(template?.finishNpc)
  facade.dispatcher.tell(EventNames.common_taskSubmit, taskId)
  if (template?.isAuto) gameData.allTemplates.taskTemplateList.handleSubmitTrigger(taskId)
  if (template?.isAutoAccept()) gameData.taskList.checkAutoAccept()
}

function updateTask({ taskId, change, missing }: TaskUpdate, isFirst: boolean) {
  const task = gameData.taskList.getTask(taskId) ?? addTask(taskId)
  task.isNewAccept = change === TaskChange.accepted
  if (task.isNewAccept) closeNpcPanel(task.getTemplate()?.acceptNpc)
  task.setNeedCounts(missing, !isFirst)
  task.updateState(isFirst)
  if (task.isNewAccept) facade.dispatcher.tell(EventNames.common_taskAccept, task)
}

function addTask(taskId: number) {
  const task = new TaskInfo()
  task.setTaskId(taskId)
  removeChain(task.getTemplate()?.groupId)
  gameData.taskList.addTask(task)
  return task
}

/**
 * Closes the NPC's panel. It may offer the old task again, if the player has talked to the NPC before the answer
 * arrived.
 */
function closeNpcPanel(npcId = 0) {
  if (npcId > 0) facade.layerManager.hideNpcPanel()
}

/** Removes the chain's previous task, since the player has one task of a chain at a time. */
function removeChain(groupId: number | undefined) {
  if (groupId === undefined) return
  gameData.taskList.removeTaskByGroupId(groupId)
  gameData.taskList.removeCompleteTaskByGroupId(groupId)
}
