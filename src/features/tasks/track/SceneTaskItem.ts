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

/** The distance between the task's title and its state. */
const STATE_DISTANCE = { task: 10, offer: 20 }
/** What the button of the reward panel does: it leads to the task, claims the rewards, or is disabled. */
const AwardButton = { go: 2, claim: true, disabled: false } as const

/** A row in the task tracker: an accepted task, or one that an NPC offers. */
export class SceneTaskItem extends QVNode {
  private task: TaskInfo | null = null
  private row: TaskTemplateInfo | null = null
  /** Follows the counts of an accepted task. */
  private countListener: Disposable | null = null

  constructor(isMain = false) {
    super('sceneTaskItem.ExportJson')
    this.setSelected(false)
    this.clear()
    if (isMain) this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.updateStyle)
  }

  setTaskInfo(task: TaskInfo) {
    this.show(task.getTemplate(), STATE_DISTANCE.task, task)
    this.countListener = this.follow(task, EventNames.common_taskCountUpdate, this.updateStyle)
  }

  setTaskTempInfo(row: TaskTemplateInfo) {
    this.show(row, STATE_DISTANCE.offer)
  }

  /** Hides the row, so that touches reach the map below it. */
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

  /** Leads the player to where he can accept, do or hand in the task. */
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
    this.countListener = this.drop(this.countListener)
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
    const progress = row.termList.map(([, target = 0], i) => `(${target - (missing[i] ?? 0)}/${target})`)
    return [progress.join(''), ColorType.yellow] as const
  }

  /** Tutorial tasks have no NPC. The reward panel starts them, and pays their rewards when they are done. */
  private openAwards(row: TaskTemplateInfo, isDone: boolean) {
    const { taskTemplateList } = gameData.allTemplates
    const goButton = row.acceptTriggers.length > 0 ? AwardButton.go : AwardButton.disabled
    const title = `${row.title}${this.find('styleLabel', QVLabel).text}`
    const callback = () => {
      if (isDone) facade.selfDataMessageSender.sendTaskSubmit(row.id)
      else taskTemplateList.handleNotFinishTrigger(row.id)
    }
    const button = isDone ? AwardButton.claim : goButton
    facade.dispatcher.tell(EventNames.panel_open_awardPanel, [
      title,
      row.awardList,
      '',
      button,
      callback,
      this,
    ])
  }
}
