import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import type { TaskAwardInfo } from '../../../data/templates/TaskTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ItemInfo } from '../../player/ItemInfo'
import { coverWindow } from './coverWindow'

const CELL_WIDTH = 90
/** The rewards that are shown as numbers instead of items: experience and copper. */
const REWARDS_SHOWN_AS_NUMBERS: readonly number[] = [CategoryType.EXP, CategoryType.COPPER]

/** A task that the player can accept from an NPC or hand in to him. A touch anywhere confirms it. */
export class NpcTaskView extends QVNode {
  private taskId = 0
  /** What the player can do with the task. Null if it is accepted but not done, or if the request was sent. */
  private possibleRequest: 'accept' | 'submit' | null = null

  constructor() {
    super('npcTaskView.ExportJson')
    coverWindow(this, () => this.confirm())
    this.onPress({ taskBtn: this.confirm })
  }

  /** Without a table row the view stays as it is. */
  setTaskId(taskId: number) {
    const row = gameData.allTemplates.taskTemplateList.getTask(taskId)
    if (!row) return
    const task = gameData.taskList.getTask(taskId)
    const isDone = task?.state === CommonStaticType.task_finishNotSubmit
    this.taskId = taskId
    this.possibleRequest = null
    if (!task) this.possibleRequest = 'accept'
    else if (isDone) this.possibleRequest = 'submit'
    this.enable(this.possibleRequest !== null, 'taskBtn')
    this.setTexts({
      titleLabel: row.title,
      btnLabel: task ? '提交任务' : '接受任务',
      infoLabel: task ? row.getFinishContent() : row.getAcceptContent(),
    })
    this.showRewards(row.awardList)
  }

  hide() {
    this.removeFromParent(false)
  }

  private confirm() {
    const { taskId, possibleRequest } = this
    this.possibleRequest = null
    if (possibleRequest === 'accept') facade.selfDataMessageSender.sendTaskAccept(taskId)
    if (possibleRequest === 'submit') facade.selfDataMessageSender.sendTaskSubmit(taskId)
    facade.layerManager.hideNpcPanel()
  }

  private showRewards(rewards: readonly TaskAwardInfo[]) {
    REWARDS_SHOWN_AS_NUMBERS.forEach((category, i) => {
      const reward = rewards.find(reward => getCategory(reward) === category)
      this.reveal(reward !== undefined, `awardIcon${i + 1}`)
      this.setTexts({ [`awardLabel${i + 1}`]: reward?.count ?? '' })
    })
    const items = rewards.filter(isShownAsItem).map(toItem)
    showItems(this, 'cellLayer', items, { spacing: CELL_WIDTH })
  }
}

function getCategory({ templateId }: TaskAwardInfo) {
  return gameData.allTemplates.itemTemplateList.getItem(templateId)?.categoryId
}

function isShownAsItem(reward: TaskAwardInfo) {
  const category = getCategory(reward)
  const isForCareer = reward.needCareer === 0 || reward.needCareer === gameData.selfPlayerInfo!.career
  return category !== undefined && !REWARDS_SHOWN_AS_NUMBERS.includes(category) && isForCareer
}

function toItem({ templateId, count, qhLevel, quality }: TaskAwardInfo) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { count, qhLevel, quality })
}
