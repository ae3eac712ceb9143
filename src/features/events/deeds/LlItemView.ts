import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { DailyActivityTemplateInfo } from '../../../data/templates/DailyActivityTemplateList'
import { TaskType } from '../../../data/templates/TaskTemplateList'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QUICK_PRICE } from '../../tasks/taskMessages'

/** What is left of these two can be done at once for diamonds, by the type of their tasks. */
const TASKS: Readonly<Record<number, { type: number; missing: string }>> = {
  18: { type: TaskType.ring, missing: '无法完成环任务' },
  19: { type: TaskType.club, missing: '无法完成家族任务' },
}

/** Something that earns points today, and the way to it. */
export class LlItemView extends QVNode {
  private readonly model = gameData.activityInfo

  constructor(private readonly info: DailyActivityTemplateInfo) {
    super('activityCommonItem.ExportJson')
    this.setTexts({ typeNameLabel: info.name, numLabel: `x${info.activity}` })
    this.onPress({ sendBtn_Copy0: this.go }, true)
    this.follow(this.model, EventNames.activity_infoUpdate, this.update)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.update)
    this.update()
  }

  /** All of them until the server has said how many. */
  private get left() {
    return this.model.infoList.get(this.info.templateId) ?? this.info.count
  }

  private update() {
    const { level, templateId } = this.info
    const isLocked = level > (gameData.selfPlayerInfo?.level ?? 0)
    const isOpen = !isLocked && this.left > 0
    this.setTexts({
      infoLabel: this.left,
      stateLabel: isLocked ? [`${level}级开放`, ColorType.red] : ['已完成', ColorType.green],
    })
    this.reveal(isOpen, 'sendBtn_Copy0', 'btnLabel')
    this.reveal(!isOpen, 'stateLabel')
    if (!TASKS[templateId]) return
    this.setTexts({ btnLabel: '完 成' })
    this.find('sendBtn_Copy0', QVImageView).setFrame('btn/ui_btn1_3.png')
  }

  private go() {
    const { templateId, triggers } = this.info
    if (TASKS[templateId]) pay(this, this.offerRest)
    else if (triggers.length > 0) facade.triggerManager.handlerList(triggers)
  }

  /** All that is left today: a new day asks anew. */
  private readonly offerRest = (): Purchase | null => {
    const tasks = TASKS[this.info.templateId]
    if (!tasks || this.left === 0) return null
    const price = QUICK_PRICE * this.left
    return {
      price,
      question: getText('LlItemView.text1', price),
      key: facade.noAlertUtils.COPLATETASK,
      missing: '钻石不足',
      send: () => this.finish(tasks),
    }
  }

  private finish({ type, missing }: { type: number; missing: string }) {
    const task = gameData.taskList.getTaskByType(type)
    const send = () => facade.selfDataMessageSender.sendTaskQuick(task!.taskId)
    if (task)
      sendOnce(this, {
        what: `tasks ${type}`,
        send,
        button: 'sendBtn_Copy0',
      })
    else facade.tipsManager.quickTip.show(missing)
  }
}
