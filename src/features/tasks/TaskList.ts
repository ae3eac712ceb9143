import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { CanAccept, type TaskTemplateInfo, TaskType } from '../../data/templates/TaskTemplateList'
import type { TaskCompleteInfo } from './TaskCompleteInfo'
import type { TaskInfo } from './TaskInfo'

/** The condition of tasks whose objective is checked by the client. */
const CLIENT_CHECKED_CONDITION = 3
/** Debounces the search for tasks that are accepted automatically, in frames. */
const AUTO_ACCEPT_DELAY_FRAMES = 10

/** The player's accepted tasks and those he has handed in. He has at most one task of each chain at a time. */
export class TaskList extends EventDispatcher {
  readonly currentList = new Map<number, TaskInfo>()
  readonly complateList = new Map<number, TaskCompleteInfo>()
  /**
   * The chain of the task that the player last touched in the task tracker; null after he has handed in a task of it.
   */
  private chosenChain: number | null = null
  /** The map on which the player handed in his last task. */
  private lastSubmitMapId = 0
  /** Frames until `acceptAutomaticTasks` is called. */
  private autoAcceptDelay = 0

  // ---- accepted tasks

  addTask(task: TaskInfo) {
    this.currentList.set(task.taskId, task)
    if (isCheckedByClient(task)) facade.taskTester.addCheck(task.taskId)
  }

  getTask(taskId: number) {
    return this.currentList.get(taskId)
  }

  removeTask(taskId: number) {
    const task = this.currentList.get(taskId)
    if (!task) return
    this.disposeTask(task)
    this.currentList.delete(taskId)
    this.tell(EventNames.common_taskDelete, taskId)
  }

  removeTaskByGroupId(groupId: number) {
    for (const task of sortById(this.currentList)) {
      if (task.getTemplate()?.groupId === groupId) this.removeTask(task.taskId)
    }
  }

  getTaskByType(type: number) {
    return sortById(this.currentList).find(task => task.getTemplate()?.type === type)
  }

  // ---- the chain that the player follows

  /** Remembers the chain of a task that the player has touched in the task tracker. */
  chooseChain({ groupId }: TaskTemplateInfo) {
    this.chosenChain = groupId
  }

  /**
   * Whether the player may be led to the next task of a chain. He is left alone if he has changed the map since he
   * handed in the last task, or has chosen a task of another chain.
   */
  mayLeadPlayerTo({ groupId }: TaskTemplateInfo) {
    if (gameData.currentMapId !== this.lastSubmitMapId) return false
    return this.chosenChain === null || this.chosenChain === groupId
  }

  // ---- tasks that were handed in

  addCompleteTask(task: TaskCompleteInfo) {
    if (task.getTemplate()?.groupId === this.chosenChain) this.chosenChain = null
    if (task.isNewSubmit) this.lastSubmitMapId = gameData.currentMapId
    this.complateList.set(task.taskId, task)
  }

  getCompleteTask(taskId: number) {
    return this.complateList.get(taskId)
  }

  removeCompleteTask(taskId: number) {
    this.complateList.get(taskId)?.dispose()
    this.complateList.delete(taskId)
  }

  removeCompleteTaskByGroupId(groupId: number) {
    for (const task of sortById(this.complateList)) {
      if (task.getTemplate()?.groupId === groupId) this.removeCompleteTask(task.taskId)
    }
  }

  getComplateTaskByType(type: number) {
    return sortById(this.complateList).find(task => task.getTemplate()?.type === type)
  }

  // ---- tasks that can be accepted

  /** Whether the player can accept the task, as one of `CanAccept`. */
  isCanAccept(taskId: number) {
    const row = gameData.allTemplates.taskTemplateList.getTask(taskId)
    if (!row || this.currentList.has(taskId)) return CanAccept.no
    if (this.complateList.get(taskId)?.getCanAccept() === false) return CanAccept.no
    if (row.preTaskIds.length === 0 && this.hasChainBegun(row)) return CanAccept.no
    return row.getCanAccept()
  }

  getCanAcceptByNpcId(npcId: number): readonly TaskTemplateInfo[] {
    const rows = npcId === 0 ? undefined : gameData.allTemplates.taskTemplateList.listByAcceptNpc.get(npcId)
    return sortById(rows).filter(({ id }) => this.isCanAccept(id) === CanAccept.yes)
  }

  /** The accepted tasks that the player hands in to this NPC, split into those that are done and those that are not. */
  getNotSumbitByNpcId(npcId: number): readonly [done: readonly TaskInfo[], open: readonly TaskInfo[]] {
    const tasks = sortById(this.currentList).filter(task => task.getTemplate()?.finishNpc === npcId)
    const isOpen = ({ state }: TaskInfo) => state === CommonStaticType.task_acceptNotFinish
    const done = tasks.filter(task => !isOpen(task))
    const open = tasks.filter(isOpen)
    return [done, open]
  }

  /** The tasks that the task tracker offers: the next main task, and all side tasks. */
  getFollowViewTemplateList(): readonly TaskTemplateInfo[] {
    const offers = sortById(gameData.allTemplates.taskTemplateList.list).filter(
      row => !row.isAutoAccept() && this.isCanAccept(row.id) !== CanAccept.no,
    )
    const nextMainTask = offers.find(({ type }) => type === TaskType.main)
    return offers.filter(row => row.type !== TaskType.main || row === nextMainTask)
  }

  /** Accepts the tasks that need no talk to an NPC, after a short delay. */
  checkAutoAccept() {
    this.autoAcceptDelay = AUTO_ACCEPT_DELAY_FRAMES
    facade.ticker.addTick(this.checkAutoAcceptTick, this)
  }

  clearData() {
    this.chosenChain = null
    this.lastSubmitMapId = 0
    facade.ticker.removeTick(this.checkAutoAcceptTick, this)
    for (const task of this.currentList.values()) this.disposeTask(task)
    for (const task of this.complateList.values()) task.dispose()
    this.currentList.clear()
    this.complateList.clear()
  }

  private checkAutoAcceptTick() {
    this.autoAcceptDelay--
    if (this.autoAcceptDelay > 0) return
    facade.ticker.removeTick(this.checkAutoAcceptTick, this)
    this.acceptAutomaticTasks()
  }

  private acceptAutomaticTasks() {
    for (const row of sortById(gameData.allTemplates.taskTemplateList.list)) {
      const isDue = row.isAutoAccept() && this.isCanAccept(row.id) === CanAccept.yes
      if (isDue) facade.selfDataMessageSender.sendTaskAccept(row.id)
    }
  }

  /** Whether the chain of this first task has begun. All ring tasks count as one chain, and so do all club tasks. */
  private hasChainBegun(first: TaskTemplateInfo) {
    const tasks = [...this.currentList.values(), ...this.complateList.values()]
    return tasks.some(task => {
      const row = task.getTemplate()
      return first.isAutoSubmit() ? row?.type === first.type : row?.groupId === first.groupId
    })
  }

  private disposeTask(task: TaskInfo) {
    if (isCheckedByClient(task)) facade.taskTester.removeCheck(task)
    task.dispose()
  }
}

function isCheckedByClient(task: TaskInfo) {
  return task.getTemplate()?.condition === CLIENT_CHECKED_CONDITION
}

/** The values of a map from ids to tasks, in the order of the ids. */
function sortById<Task>(tasks: ReadonlyMap<number, Task> = new Map()): Task[] {
  const entries = [...tasks].sort(([id], [otherId]) => id - otherId)
  return entries.map(([, task]) => task)
}
