import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import type { TaskAwardInfo } from '../../../data/templates/TaskTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { ItemInfo } from '../../player/ItemInfo'
import { coverWindow } from './coverWindow'

const CELL_PITCH = 90
/** Money and experience, in their order. */
const AMOUNTS: readonly number[] = [CategoryType.EXP, CategoryType.COPPER]

/** A task that a person gives or takes. A touch anywhere agrees. */
export class NpcTaskView extends QVNode {
  /** What agreeing sends. */
  private act: (() => unknown) | null = null

  constructor() {
    super('npcTaskView.ExportJson')
    coverWindow(this, () => this.agree())
    this.onPress({ taskBtn: this.agree })
  }

  setTaskId(taskId: number) {
    const row = gameData.allTemplates.taskTemplateList.getTask(taskId)
    if (!row) return
    const task = gameData.taskList.getTask(taskId)
    const isDone = task?.state === CommonStaticType.task_finishNotSubmit
    const { selfDataMessageSender } = facade
    this.act = null
    if (!task) this.act = () => selfDataMessageSender.sendTaskAccept(taskId)
    else if (isDone) this.act = () => selfDataMessageSender.sendTaskSubmit(taskId)
    this.enable(this.act !== null, 'taskBtn')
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

  private agree() {
    const { act } = this
    this.act = null
    act?.()
    facade.layerManager.hideNpcPanel()
  }

  private showAwards(awards: readonly TaskAwardInfo[]) {
    const { itemTemplateList } = gameData.allTemplates
    const categoryOf = ({ templateId }: TaskAwardInfo) => itemTemplateList.getItem(templateId)?.categoryId
    AMOUNTS.forEach((category, i) => {
      const award = awards.find(award => categoryOf(award) === category)
      this.reveal(award !== undefined, `awardIcon${i + 1}`)
      this.setTexts({ [`awardLabel${i + 1}`]: award?.count ?? '' })
    })
    const { career } = gameData.selfPlayerInfo!
    const things = awards.filter(award => {
      const category = categoryOf(award)
      const isForHim = award.needCareer === 0 || award.needCareer === career
      return category !== undefined && !AMOUNTS.includes(category) && isForHim
    })
    showItems(this, 'cellLayer', things.map(toItem), { pitch: CELL_PITCH, ground: true })
  }
}

function toItem({ templateId, count, qhLevel, quality }: TaskAwardInfo) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { count, qhLevel, quality })
}
