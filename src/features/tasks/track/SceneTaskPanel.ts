import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { type TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TaskInfo } from '../TaskInfo'
import { SceneTaskItem } from './SceneTaskItem'

/** A row of the tracker shows an accepted task or one that an NPC offers. */
type TrackedTask = TaskInfo | TaskTemplateInfo

/** The types of the tasks below the main task, in this order. */
const SIDE_TASK_TYPES: readonly number[] = [TaskType.branch, TaskType.ring, TaskType.club, TaskType.guide]
const FIRST_ROW_Y = -43
const ROW_HEIGHT = 42
const MAX_ROWS = 3

/** The task tracker, below the player's portrait: the main task and up to three others. */
export class SceneTaskPanel extends QVNode {
  private readonly mainItem = this.addOwn(new SceneTaskItem(true))
  private selectedItem: SceneTaskItem | null = null
  /** All tasks except the main one. Only some of them have room in the tracker. */
  private items: SceneTaskItem[] = []

  constructor() {
    super()
    onClick(this.mainItem, () => this.itemClickHandler(this.mainItem), this)
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.common_taskSubmit, this.initView)
    this.follow(dispatcher, EventNames.common_taskAccept, this.acceptHandler)
    this.follow(dispatcher, EventNames.guide_doTask, () => this.itemClickHandler(this.mainItem))
    this.follow(gameData.taskList, EventNames.common_taskDelete, this.deleteHandler)
    this.initView()
  }

  /** Replaces all rows. */
  private initView() {
    this.clearItems()
    const entries = listTrackedTasks()
    const mainTask = entries.findLast(entry => getType(entry) === TaskType.main)
    if (mainTask) showInRow(this.mainItem, mainTask)
    else this.mainItem.clear()
    const sideTasks = SIDE_TASK_TYPES.flatMap(type => entries.filter(entry => getType(entry) === type))
    this.items = sideTasks.map(entry => this.makeItem(entry))
    this.freshView()
  }

  private acceptHandler(task: TaskInfo) {
    const type = getType(task)
    if (type === TaskType.main) this.mainItem.setTaskInfo(task)
    // A task that the tables do not know has no type, and would leave a gap.
    else if (SIDE_TASK_TYPES.includes(type)) this.showSideTask(task)
  }

  /** Adds a new task above the others of its type. If the tracker has offered it before, it keeps its row. */
  private showSideTask(task: TaskInfo) {
    const offer = this.items.find(item => item.getTaskId() === task.taskId)
    if (offer) {
      offer.setTaskInfo(task)
      return
    }
    const order = SIDE_TASK_TYPES.indexOf(getType(task))
    const nextIndex = this.items.findIndex(item => SIDE_TASK_TYPES.indexOf(item.getTaskType()) >= order)
    const index = nextIndex < 0 ? this.items.length : nextIndex
    this.items.splice(index, 0, this.makeItem(task))
    this.freshView()
  }

  private deleteHandler(taskId: number) {
    const item = this.items.find(item => item.getTaskId() === taskId)
    if (!item) return
    if (this.selectedItem === item) this.selectedItem = null
    this.items.splice(this.items.indexOf(item), 1)
    this.drop(item)
    // Closes the reward panel, which may show the rewards of the removed task.
    facade.dispatcher.tell(EventNames.panel_close_awardPanel)
    this.freshView()
  }

  private itemClickHandler(item: SceneTaskItem) {
    item.clickHandler()
    this.selectedItem?.setSelected(false)
    this.selectedItem = item
    item.setSelected(true)
  }

  private makeItem(entry: TrackedTask) {
    const item = this.own(new SceneTaskItem())
    showInRow(item, entry)
    onClick(item, () => this.itemClickHandler(item), this)
    return item
  }

  /** Places the rows that fit into the tracker, and removes all other rows from the screen. */
  private freshView() {
    const shownItems = this.chooseShownItems()
    for (const item of this.items) if (!shownItems.includes(item)) item.removeFromParent(false)
    shownItems.forEach((item, i) => {
      if (!item.parent) this.addChild(item)
      item.setPosition(0, FIRST_ROW_Y - ROW_HEIGHT * i)
    })
  }

  /**
   * Tutorial tasks can only be started in the tracker. If there are too many tasks, the last row is kept for a tutorial
   * task.
   */
  private chooseShownItems() {
    const tutorialIndex = this.items.findIndex(item => item.getTaskType() === TaskType.guide)
    const hasRoomForTutorial = tutorialIndex < MAX_ROWS
    if (hasRoomForTutorial) return this.items.slice(0, MAX_ROWS)
    return [...this.items.slice(0, MAX_ROWS - 1), this.items[tutorialIndex]!]
  }

  private clearItems() {
    for (const item of this.items) this.drop(item)
    this.items = []
    this.selectedItem = null
    this.mainItem.setSelected(false)
    facade.dispatcher.tell(EventNames.panel_close_awardPanel)
  }
}

/** The tasks that can be handed in, then those that are not done yet, then those that NPCs offer. */
function listTrackedTasks(): readonly TrackedTask[] {
  const { taskList } = gameData
  const tasks = [...taskList.currentList.values()].sort((one, other) => one.taskId - other.taskId)
  const doneTasks = tasks.filter(({ state }) => state === CommonStaticType.task_finishNotSubmit)
  const openTasks = tasks.filter(({ state }) => state === CommonStaticType.task_acceptNotFinish)
  return [...doneTasks, ...openTasks, ...taskList.getFollowViewTemplateList()]
}

/** One of `TaskType`, or 0 for a task that the tables do not know. */
function getType(entry: TrackedTask) {
  const row = entry instanceof TaskInfo ? entry.getTemplate() : entry
  return row?.type ?? 0
}

function showInRow(item: SceneTaskItem, entry: TrackedTask) {
  if (entry instanceof TaskInfo) item.setTaskInfo(entry)
  else item.setTaskTempInfo(entry)
}
