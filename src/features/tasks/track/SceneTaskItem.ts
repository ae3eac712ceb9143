import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { type TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode, type Text } from '../../../ui/widgets/QVNode'
import type { TaskInfo } from '../TaskInfo'
import { walkToNpc } from '../triggers/walkToNpc'

/** The distance between a task's title and its state, in points: for accepted tasks and for those that NPCs offer. */
const TITLE_TO_STATE_DISTANCE = { accepted: 10, offered: 20 }
/** What the button of the reward panel does. */
const RewardButton = { leadToTask: 2, claim: true, disabled: false } as const

/** A row in the task tracker: an accepted task, or one that an NPC offers. */
export class SceneTaskItem extends QVNode {
  /** Null if an NPC offers the task. */
  private task: TaskInfo | null = null
  /** The task's table row; null while this row of the tracker is hidden. */
  private row: TaskTemplateInfo | null = null
  /** Updates this row of the tracker when the player makes progress in its task. */
  private countListener: Disposable | null = null

  constructor(isMain = false) {
    super('sceneTaskItem.ExportJson')
    this.setSelected(false)
    this.clear()
    if (isMain) this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.updateStyle)
  }

  setTaskInfo(task: TaskInfo) {
    this.show(task.getTemplate(), task)
    this.countListener = this.follow(task, EventNames.common_taskCountUpdate, this.updateStyle)
  }

  setTaskTempInfo(row: TaskTemplateInfo) {
    this.show(row, null)
  }

  /** Hides the row, so that touches reach the map below it. */
  clear() {
    this.show(null, null)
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
    if (task && row.type === TaskType.guide) this.openRewardPanel(row, isTaskDone(task))
    else if (task) leadToTask(row, isTaskDone(task))
    else if (hasLevelFor(row)) leadToOffer(row)
  }

  private show(row: TaskTemplateInfo | null, task: TaskInfo | null) {
    this.countListener = this.drop(this.countListener)
    this.row = row
    this.task = task
    this.visible = row !== null
    if (!row) return
    this.setTexts({ titleLabel: `${row.getTaskTypeName()}${row.title}` })
    const title = this.find('titleLabel', QVLabel)
    const distance = task ? TITLE_TO_STATE_DISTANCE.accepted : TITLE_TO_STATE_DISTANCE.offered
    this.find('styleLabel').x = title.x + title.width + distance
    this.updateStyle()
  }

  private updateStyle() {
    const { task, row } = this
    if (!row) return
    this.setTexts({ styleLabel: task ? getTaskState(task, row) : getOfferState(row) })
  }

  /** Tutorial tasks have no NPC. The reward panel starts them, and pays their rewards when they are done. */
  private openRewardPanel(row: TaskTemplateInfo, isDone: boolean) {
    const title = `${row.title}${this.find('styleLabel', QVLabel).text}`
    const tips = ''
    const claimOrGo = () => {
      if (isDone) facade.selfDataMessageSender.sendTaskSubmit(row.id)
      else gameData.allTemplates.taskTemplateList.handleNotFinishTrigger(row.id)
    }
    facade.dispatcher.tell(EventNames.panel_open_awardPanel, [
      title,
      row.awardList,
      tips,
      getRewardButton(row, isDone),
      claimOrGo,
      this,
    ])
  }
}

function isTaskDone({ state }: TaskInfo) {
  return state === CommonStaticType.task_finishNotSubmit
}

function hasLevelFor({ minLv }: TaskTemplateInfo) {
  return gameData.selfPlayerInfo!.level >= minLv
}

/** Leads the player to where he can do the task, or hand it in. */
function leadToTask(row: TaskTemplateInfo, isDone: boolean) {
  const { taskTemplateList } = gameData.allTemplates
  gameData.taskList.chooseChain(row)
  if (isDone) taskTemplateList.handleFinishTrigger(row.id)
  else taskTemplateList.handleNotFinishTrigger(row.id)
}

/** Leads the player to the NPC who offers the task. */
function leadToOffer(row: TaskTemplateInfo) {
  gameData.taskList.chooseChain(row)
  walkToNpc(row.acceptNpc)
}

function getOfferState(row: TaskTemplateInfo): Text {
  if (!hasLevelFor(row)) return [`(${row.minLv}级)`, ColorType.red]
  return [getText('SceneTaskPanel.text1'), ColorType.lightGreen]
}

/** For a task that is not done yet, the state is the progress of each objective. */
function getTaskState(task: TaskInfo, row: TaskTemplateInfo): Text {
  if (task.isCountComplete()) return [getText('SceneTaskPanel.text3'), ColorType.lightGreen]
  const missingCounts = task.getNeedCounts() ?? []
  const progress = row.termList.map(([, target = 0], i) => {
    const missing = missingCounts[i] ?? 0
    return `(${target - missing}/${target})`
  })
  return [progress.join(''), ColorType.yellow]
}

function getRewardButton({ acceptTriggers }: TaskTemplateInfo, isDone: boolean) {
  if (isDone) return RewardButton.claim
  return acceptTriggers.length > 0 ? RewardButton.leadToTask : RewardButton.disabled
}
