import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { Accept, type TaskTemplateInfo, TaskType } from '../../data/templates/TaskTemplateList'
import type { TaskCompleteInfo } from './TaskCompleteInfo'
import type { TaskInfo } from './TaskInfo'

/** The client itself sees when such a task is done. */
const COUNTED_HERE = 3
/** In frames: of several reasons to look, the last one counts. */
const AUTO_ACCEPT_DELAY = 10

type Entry = { taskId: number; getTemplate(): TaskTemplateInfo | null }

/** What the player has to do, and what he has done. Of a chain he has one task at a time. */
export class TaskList extends EventDispatcher {
  readonly currentList = new Map<number, TaskInfo>()
  readonly complateList = new Map<number, TaskCompleteInfo>()
  /** The chain to which he has turned in the track, until he hands in something of it. */
  private chosenGroup: number | null = null
  /** The map on which he stood when he handed in the last one. */
  private lastMapId = 0
  private autoAcceptDelay = 0

  // ---- under way

  addTask(task: TaskInfo) {
    this.currentList.set(task.taskId, task)
    if (isCountedHere(task)) facade.taskTester.addCheck(task.taskId)
  }

  getTask(taskId: number) {
    return this.currentList.get(taskId)
  }

  removeTask(taskId: number) {
    const task = this.currentList.get(taskId)
    if (!task) return
    this.end(task)
    this.currentList.delete(taskId)
    this.tell(EventNames.common_taskDelete, taskId)
  }

  removeTaskByGroupId(groupId: number) {
    for (const task of inOrder(this.currentList)) {
      if (task.getTemplate()?.groupId === groupId) this.removeTask(task.taskId)
    }
  }

  getTaskByType(type: number) {
    return inOrder(this.currentList).find(task => task.getTemplate()?.type === type)
  }

  // ---- where he is led

  choose({ groupId }: TaskTemplateInfo) {
    this.chosenGroup = groupId
  }

  /** What comes by itself calls nobody back who has left for a copy or the city, or chosen something else. */
  mayCall({ groupId }: TaskTemplateInfo) {
    if (gameData.currentMapId !== this.lastMapId) return false
    return this.chosenGroup === null || this.chosenGroup === groupId
  }

  // ---- done

  addCompleteTask(task: TaskCompleteInfo) {
    if (task.getTemplate()?.groupId === this.chosenGroup) this.chosenGroup = null
    if (task.isNewSubmit) this.lastMapId = gameData.currentMapId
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
    for (const task of inOrder(this.complateList)) {
      if (task.getTemplate()?.groupId === groupId) this.removeCompleteTask(task.taskId)
    }
  }

  getComplateTaskByType(type: number) {
    return inOrder(this.complateList).find(task => task.getTemplate()?.type === type)
  }

  // ---- what comes next

  /** One of `Accept`. */
  isCanAccept(taskId: number) {
    const row = gameData.allTemplates.taskTemplateList.getTask(taskId)
    if (!row || this.currentList.has(taskId)) return Accept.no
    if (this.complateList.get(taskId)?.getCanAccept() === false) return Accept.no
    if (row.preTaskIds.length === 0 && this.hasBegun(row)) return Accept.no
    return row.getCanAccept()
  }

  getCanAcceptByNpcId(npcId: number): readonly TaskTemplateInfo[] {
    const rows = npcId === 0 ? undefined : gameData.allTemplates.taskTemplateList.listByAcceptNpc.get(npcId)
    return inOrder(rows).filter(({ id }) => this.isCanAccept(id) === Accept.yes)
  }

  /** What is handed in there: what is done, and what is still to be done. */
  getNotSumbitByNpcId(npcId: number): readonly [done: readonly TaskInfo[], open: readonly TaskInfo[]] {
    const tasks = inOrder(this.currentList).filter(task => task.getTemplate()?.finishNpc === npcId)
    const isOpen = ({ state }: TaskInfo) => state === CommonStaticType.task_acceptNotFinish
    return [tasks.filter(task => !isOpen(task)), tasks.filter(isOpen)]
  }

  /** What the track offers: the next main task, and every branch. */
  getFollowViewTemplateList(): readonly TaskTemplateInfo[] {
    const rows = inOrder(gameData.allTemplates.taskTemplateList.list).filter(
      row => !row.isAutoAccept() && this.isCanAccept(row.id) !== Accept.no,
    )
    const next = rows.find(({ type }) => type === TaskType.main)
    return rows.filter(row => row.type !== TaskType.main || row === next)
  }

  /** Some tasks come without being asked for. */
  checkAutoAccept() {
    this.autoAcceptDelay = AUTO_ACCEPT_DELAY
    facade.ticker.addTick(this.checkAutoAcceptTick, this)
  }

  clearData() {
    this.chosenGroup = null
    this.lastMapId = 0
    facade.ticker.removeTick(this.checkAutoAcceptTick, this)
    for (const task of this.currentList.values()) this.end(task)
    for (const task of this.complateList.values()) task.dispose()
    this.currentList.clear()
    this.complateList.clear()
  }

  private checkAutoAcceptTick() {
    if (--this.autoAcceptDelay > 0) return
    facade.ticker.removeTick(this.checkAutoAcceptTick, this)
    for (const row of inOrder(gameData.allTemplates.taskTemplateList.list)) {
      if (row.isAutoAccept() && this.isCanAccept(row.id) === Accept.yes) {
        facade.selfDataMessageSender.sendTaskAccept(row.id)
      }
    }
  }

  /** A chain begins once; of ring and club tasks there is one chain at a time. */
  private hasBegun(first: TaskTemplateInfo) {
    const isOfIt = (entry: Entry) => {
      const row = entry.getTemplate()
      return first.isAutoSubmit() ? row?.type === first.type : row?.groupId === first.groupId
    }
    return [...this.currentList.values()].some(isOfIt) || [...this.complateList.values()].some(isOfIt)
  }

  /** Its count is no longer watched when the record goes. */
  private end(task: TaskInfo) {
    if (isCountedHere(task)) facade.taskTester.removeCheck(task)
    task.dispose()
  }
}

function isCountedHere(task: TaskInfo) {
  return task.getTemplate()?.condition === COUNTED_HERE
}

/** By id. */
function inOrder<T>(list: ReadonlyMap<number, T> = new Map()): T[] {
  return [...list].sort(([one], [other]) => one - other).map(([, entry]) => entry)
}
