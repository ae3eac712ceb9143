import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { type TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TaskInfo } from '../TaskInfo'
import { SceneTaskItem } from './SceneTaskItem'

/** Below the main task, in this order. */
const TYPES: readonly number[] = [TaskType.branch, TaskType.ring, TaskType.club, TaskType.guide]
const FIRST_ROW = -43
const ROW_DISTANCE = 42
const SHOWN_ROWS = 3

/** What the player does next, under his head. */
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

  /** Everything anew: what can be handed in, what is under way, what somebody has for him. */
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
    this.items = TYPES.flatMap(type => entries.filter(entry => typeOf(entry) === type)).map(entry =>
      this.makeItem(entry),
    )
    this.freshView()
  }

  /** The newest of its type comes first; a task that was offered stays in its place. */
  private acceptHandler(task: TaskInfo) {
    const type = typeOf(task)
    if (type === TaskType.main) return this.mainItem.setTaskInfo(task)
    // One that the tables do not know would leave a gap.
    if (!TYPES.includes(type)) return
    const known = this.items.find(item => item.getTaskId() === task.taskId)
    if (known) return known.setTaskInfo(task)
    const order = TYPES.indexOf(type)
    const next = this.items.findIndex(item => TYPES.indexOf(item.getTaskType()) >= order)
    this.items.splice(next < 0 ? this.items.length : next, 0, this.makeItem(task))
    this.freshView()
  }

  private deleteHandler(taskId: number) {
    const item = this.items.find(item => item.getTaskId() === taskId)
    if (!item) return
    if (this.selectedItem === item) this.selectedItem = null
    this.items.splice(this.items.indexOf(item), 1)
    this.drop(item)
    // It may be the one whose awards are open.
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
      item.setPosition(0, FIRST_ROW - ROW_DISTANCE * i)
    })
  }

  /** A lesson is begun from here alone: of more tasks than rows, the last row is kept for it. */
  private listShown() {
    const lesson = this.items.findIndex(item => item.getTaskType() === TaskType.guide)
    if (lesson < SHOWN_ROWS) return this.items.slice(0, SHOWN_ROWS)
    return [...this.items.slice(0, SHOWN_ROWS - 1), this.items[lesson]!]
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
