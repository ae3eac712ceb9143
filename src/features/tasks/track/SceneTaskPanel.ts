import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { type TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TaskInfo } from '../TaskInfo'
import { SceneTaskItem } from './SceneTaskItem'

/** The types of the tasks below the main task, in this order. */
const SIDE_TASK_TYPES: readonly number[] = [TaskType.branch, TaskType.ring, TaskType.club, TaskType.guide]
const FIRST_ROW_Y = -43
const ROW_HEIGHT = 42
const MAX_ROWS = 3

/** The task tracker, below the player's portrait: the main task and up to three others. */
export class SceneTaskPanel extends QVNode {
  private readonly mainItem = this.addOwn(new SceneTaskItem(true))
  private selectedItem: SceneTaskItem | null = null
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

  /** Lists all tasks anew: those that can be handed in, those that are not done yet, and those that NPCs offer. */
  private initView() {
    this.clearItems()
    const tasks = [...gameData.taskList.currentList.values()].sort((one, other) => one.taskId - other.taskId)
    const inState = (state: number) => tasks.filter(task => task.state === state)
    const entries = [
      ...inState(CommonStaticType.task_finishNotSubmit),
      ...inState(CommonStaticType.task_acceptNotFinish),
      ...gameData.taskList.getFollowViewTemplateList(),
    ]
    const isMain = (entry: TaskInfo | TaskTemplateInfo) => typeOf(entry) === TaskType.main
    const main = entries.findLast(isMain)
    if (main) fill(this.mainItem, main)
    else this.mainItem.clear()
    this.items = SIDE_TASK_TYPES.flatMap(type => entries.filter(entry => typeOf(entry) === type)).map(entry =>
      this.makeItem(entry),
    )
    this.freshView()
  }

  /** A new task is added above the others of its type. If the tracker offered it before, it keeps its row. */
  private acceptHandler(task: TaskInfo) {
    const type = typeOf(task)
    if (type === TaskType.main) return this.mainItem.setTaskInfo(task)
    // A task that the tables do not know has no type, and would leave a gap.
    if (!SIDE_TASK_TYPES.includes(type)) return
    const known = this.items.find(item => item.getTaskId() === task.taskId)
    if (known) return known.setTaskInfo(task)
    const order = SIDE_TASK_TYPES.indexOf(type)
    const next = this.items.findIndex(item => SIDE_TASK_TYPES.indexOf(item.getTaskType()) >= order)
    this.items.splice(next < 0 ? this.items.length : next, 0, this.makeItem(task))
    this.freshView()
  }

  private deleteHandler(taskId: number) {
    const item = this.items.find(item => item.getTaskId() === taskId)
    if (!item) return
    if (this.selectedItem === item) this.selectedItem = null
    this.items.splice(this.items.indexOf(item), 1)
    this.drop(item)
    // The reward panel may show the rewards of this task.
    facade.dispatcher.tell(EventNames.panel_close_awardPanel)
    this.freshView()
  }

  private itemClickHandler(item: SceneTaskItem) {
    item.clickHandler()
    this.selectedItem?.setSelected(false)
    this.selectedItem = item
    item.setSelected(true)
  }

  private makeItem(entry: TaskInfo | TaskTemplateInfo) {
    const item = this.own(new SceneTaskItem())
    fill(item, entry)
    onClick(item, () => this.itemClickHandler(item), this)
    return item
  }

  private freshView() {
    const shown = this.listShown()
    for (const item of this.items) if (!shown.includes(item)) item.removeFromParent(false)
    shown.forEach((item, i) => {
      if (!item.parent) this.addChild(item)
      item.setPosition(0, FIRST_ROW_Y - ROW_HEIGHT * i)
    })
  }

  /** Tutorial tasks can only be started in the tracker. If there are too many tasks, the last row is kept for one. */
  private listShown() {
    const tutorial = this.items.findIndex(item => item.getTaskType() === TaskType.guide)
    if (tutorial < MAX_ROWS) return this.items.slice(0, MAX_ROWS)
    return [...this.items.slice(0, MAX_ROWS - 1), this.items[tutorial]!]
  }

  private clearItems() {
    for (const item of this.items) this.drop(item)
    this.items = []
    this.selectedItem = null
    this.mainItem.setSelected(false)
    facade.dispatcher.tell(EventNames.panel_close_awardPanel)
  }
}

function typeOf(entry: TaskInfo | TaskTemplateInfo) {
  return (entry instanceof TaskInfo ? entry.getTemplate()?.type : entry.type) ?? 0
}

function fill(item: SceneTaskItem, entry: TaskInfo | TaskTemplateInfo) {
  if (entry instanceof TaskInfo) item.setTaskInfo(entry)
  else item.setTaskTempInfo(entry)
}
