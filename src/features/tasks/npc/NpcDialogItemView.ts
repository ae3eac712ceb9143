import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import type { TriggerInfo } from '../../../data/TriggerInfo'
import { TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { TaskInfo } from '../TaskInfo'

/** What an NPC offers: an accepted task, a task that can be accepted, or a trigger for another service. */
export type NpcOffer = TaskInfo | TaskTemplateInfo | TriggerInfo

/** The distance between the task's title and its state, in points. */
const TITLE_TO_STATE_DISTANCE = 75
const TASK_ICONS = { accepted: 1, available: 2, done: 3 } as const

/** A row in an NPC's dialog: a task or a service that he offers. */
export class NpcDialogItemView extends QVNode {
  constructor(offer: NpcOffer) {
    super('npcDialogItemView.ExportJson')
    if (offer instanceof TaskInfo) this.showTask(offer)
    else if (offer instanceof TaskTemplateInfo) this.showNewTask(offer)
    else this.showService(offer)
  }

  private showService({ descript }: TriggerInfo) {
    this.setTexts({ titleLabel: descript, styleLabel: '' })
    this.find('icon', QVSprite).setFrame('icon/ui_npcFuncIcon.png')
  }

  private showTask(task: TaskInfo) {
    const isDone = task.state === CommonStaticType.task_finishNotSubmit
    this.showTitle(task.getTemplate(), isDone ? TASK_ICONS.done : TASK_ICONS.accepted)
    this.setTexts({ styleLabel: isDone ? '已完成' : '未完成' })
  }

  private showNewTask(task: TaskTemplateInfo) {
    const needsHigherLevel = task.minLv > gameData.selfPlayerInfo!.level
    this.showTitle(task, TASK_ICONS.available)
    if (needsHigherLevel) this.setTexts({ styleLabel: [`(${task.minLv}级)`, ColorType.red] })
    else this.setTexts({ styleLabel: ['(可领取)', ColorType.lightGreen] })
  }

  private showTitle(task: TaskTemplateInfo | null, icon: number) {
    this.find('icon', QVSprite).setFrame(`icon/ui_npcTaskIcon${icon}.png`)
    const color = task?.type === TaskType.main ? ColorType.lightGreen : ColorType.yellow
    this.setTexts({ titleLabel: [`${task?.getTaskTypeName()}${task?.title}`, color] })
    this.find('styleLabel').x = this.find('titleLabel', QVLabel).width + TITLE_TO_STATE_DISTANCE
  }
}
