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
const NUMBER_AWARDS: readonly number[] = [CategoryType.EXP, CategoryType.COPPER]

/** A task that the player can accept from an NPC or hand in to him. A touch anywhere confirms it. */
export class NpcTaskView extends QVNode {
  /** Accepts the task or hands it in. Null while the task can be neither accepted nor handed in. */
  private sendRequest: (() => unknown) | null = null

  constructor() {
    super('npcTaskView.ExportJson')
    coverWindow(this, () => this.confirm())
    this.onPress({ taskBtn: this.confirm })
  }

  setTaskId(taskId: number) {
    const row = gameData.allTemplates.taskTemplateList.getTask(taskId)
    if (!row) return
    const task = gameData.taskList.getTask(taskId)
    const isDone = task?.state === CommonStaticType.task_finishNotSubmit
    const { selfDataMessageSender } = facade
    this.sendRequest = null
    if (!task) this.sendRequest = () => selfDataMessageSender.sendTaskAccept(taskId)
    else if (isDone) this.sendRequest = () => selfDataMessageSender.sendTaskSubmit(taskId)
    this.enable(this.sendRequest !== null, 'taskBtn')
    this.setTexts({
      titleLabel: row.title,
      btnLabel: task ? '提交任务' : '接受任务',
      infoLabel: task ? row.getFinishContent() : row.getAcceptContent(),
    })
    this.showAwards(row.awardList)
  }

  hide() {
    this.removeFromParent(false)
  }

  private confirm() {
    const { sendRequest } = this
    this.sendRequest = null
    sendRequest?.()
    facade.layerManager.hideNpcPanel()
  }

  private showAwards(awards: readonly TaskAwardInfo[]) {
    const { itemTemplateList } = gameData.allTemplates
    const categoryOf = ({ templateId }: TaskAwardInfo) => itemTemplateList.getItem(templateId)?.categoryId
    NUMBER_AWARDS.forEach((category, i) => {
      const award = awards.find(award => categoryOf(award) === category)
      this.reveal(award !== undefined, `awardIcon${i + 1}`)
      this.setTexts({ [`awardLabel${i + 1}`]: award?.count ?? '' })
    })
    const { career } = gameData.selfPlayerInfo!
    const items = awards.filter(award => {
      const category = categoryOf(award)
      const isForCareer = award.needCareer === 0 || award.needCareer === career
      return category !== undefined && !NUMBER_AWARDS.includes(category) && isForCareer
    })
    showItems(this, 'cellLayer', items.map(toItem), { spacing: CELL_WIDTH, showsFrame: true })
  }
}

function toItem({ templateId, count, qhLevel, quality }: TaskAwardInfo) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { count, qhLevel, quality })
}
