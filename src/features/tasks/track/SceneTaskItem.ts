import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { type TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { TaskInfo } from '../TaskInfo'
import { walkToNpc } from '../triggers/walkToNpc'

/** Behind the title. */
const STATE_DISTANCE = { task: 10, offer: 20 }
/** What the award panel's button offers. */
const Awards = { go: 2, take: true, none: false } as const

/** A task in the track: one under way, or one that somebody has for the player. */
export class SceneTaskItem extends QVNode {
  private task: TaskInfo | null = null
  private row: TaskTemplateInfo | null = null
  private forget: Disposable | null = null

  constructor(isMain = false) {
    super('sceneTaskItem.ExportJson')
    this.setSelected(false)
    this.clear()
    if (isMain) this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.updateStyle)
  }

  setTaskInfo(task: TaskInfo) {
    this.show(task.getTemplate(), STATE_DISTANCE.task, task)
    this.forget = this.follow(task, EventNames.common_taskCountUpdate, this.updateStyle)
  }

  setTaskTempInfo(row: TaskTemplateInfo) {
    this.show(row, STATE_DISTANCE.offer)
  }

  /** There is nothing to do. A touch here is the map's. */
  clear() {
    this.show(null, 0)
  }

  getTaskType() {
    return this.row?.type ?? 0
  }

  getTaskId() {
    return this.row?.id ?? 0
  }

  setSelected(isSelected: boolean) {
    this.reveal(isSelected, 'selectFrame')
  }

  /** Leads the player on. */
  clickHandler() {
    const { task, row } = this
    if (!row) return
    if (!task && gameData.selfPlayerInfo!.level < row.minLv) return
    const isDone = task?.state === CommonStaticType.task_finishNotSubmit
    if (task && row.type === TaskType.guide) return this.openAwards(row, isDone)
    gameData.taskList.choose(row)
    const { taskTemplateList } = gameData.allTemplates
    if (!task) walkToNpc(row.acceptNpc)
    else if (isDone) taskTemplateList.handleFinishTrigger(row.id)
    else taskTemplateList.handleNotFinishTrigger(row.id)
  }

  private show(row: TaskTemplateInfo | null, distance: number, task: TaskInfo | null = null) {
    this.forget = this.drop(this.forget)
    this.row = row
    this.task = task
    this.visible = row !== null
    if (!row) return
    this.setTexts({ titleLabel: `${row.getTaskTypeName()}${row.title}` })
    const title = this.find('titleLabel', QVLabel)
    this.find('styleLabel').x = title.x + title.width + distance
    this.updateStyle()
  }

  private updateStyle() {
    const [text, color] = this.getState()
    const label = this.find('styleLabel', QVLabel)
    label.text = text
    label.color = color
  }

  private getState() {
    const { task, row } = this
    if (!row) return ['', ColorType.yellow] as const
    if (!task) {
      if (row.minLv > gameData.selfPlayerInfo!.level) return [`(${row.minLv}级)`, ColorType.red] as const
      return [getText('SceneTaskPanel.text1'), ColorType.lightGreen] as const
    }
    if (task.isCountComplete()) return [getText('SceneTaskPanel.text3'), ColorType.lightGreen] as const
    const missing = task.getNeedCounts() ?? []
    const terms = row.termList.map(([, target = 0], i) => `(${target - (missing[i] ?? 0)}/${target})`)
    return [terms.join(''), ColorType.yellow] as const
  }

  /** Guides are led and paid from here. */
  private openAwards(row: TaskTemplateInfo, isDone: boolean) {
    const { taskTemplateList } = gameData.allTemplates
    const go = row.acceptTriggers.length > 0 ? Awards.go : Awards.none
    const title = `${row.title}${this.find('styleLabel', QVLabel).text}`
    const callback = () => {
      if (isDone) facade.selfDataMessageSender.sendTaskSubmit(row.id)
      else taskTemplateList.handleNotFinishTrigger(row.id)
    }
    const mode = isDone ? Awards.take : go
    facade.dispatcher.tell(EventNames.panel_open_awardPanel, [title, row.awardList, '', mode, callback, this])
  }
}
