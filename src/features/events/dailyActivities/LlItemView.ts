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

/** Activities, by id, whose remaining tasks can be finished at once for diamonds. */
const QUICK_TASKS: Readonly<Record<number, { type: number; refusalText: string }>> = {
  18: { type: TaskType.ring, refusalText: '无法完成环任务' },
  19: { type: TaskType.club, refusalText: '无法完成家族任务' },
}

/** A row for a daily activity, with a button that leads to it. */
export class LlItemView extends QVNode {
  private readonly model = gameData.activityInfo

  constructor(private readonly info: DailyActivityTemplateInfo) {
    super('activityCommonItem.ExportJson')
    this.setTexts({ typeNameLabel: info.name, numLabel: `x${info.activity}` })
    this.onPressInList({ sendBtn_Copy0: this.go })
    this.follow(this.model, EventNames.activity_infoUpdate, this.update)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.update)
    this.update()
  }

  /** How often the activity can still be done today. Before the server has sent it, this is the full number. */
  private get countLeft() {
    return this.model.infoList.get(this.info.templateId) ?? this.info.count
  }

  private update() {
    const { level, templateId } = this.info
    const isLocked = level > (gameData.selfPlayerInfo?.level ?? 0)
    const isOpen = !isLocked && this.countLeft > 0
    this.setTexts({
      infoLabel: this.countLeft,
      stateLabel: isLocked ? [`${level}级开放`, ColorType.red] : ['已完成', ColorType.green],
    })
    this.reveal(isOpen, 'sendBtn_Copy0', 'btnLabel')
    this.reveal(!isOpen, 'stateLabel')
    if (!QUICK_TASKS[templateId]) return
    this.setTexts({ btnLabel: '完 成' })
    this.find('sendBtn_Copy0', QVImageView).setFrame('btn/ui_btn1_3.png')
  }

  private go() {
    const { templateId, triggers } = this.info
    if (QUICK_TASKS[templateId]) pay(this, this.makePurchase)
    else if (triggers.length > 0) facade.triggerManager.handlerList(triggers)
  }

  /** Finishes all tasks that are left. Also called when the player confirms: after midnight there are more of them. */
  private readonly makePurchase = (): Purchase | null => {
    const tasks = QUICK_TASKS[this.info.templateId]
    if (!tasks || this.countLeft === 0) return null
    const price = QUICK_PRICE * this.countLeft
    return {
      price,
      question: getText('LlItemView.text1', price),
      noAlertKey: facade.noAlertUtils.COPLATETASK,
      notEnoughText: '钻石不足',
      send: () => this.finishTasks(tasks),
    }
  }

  private finishTasks({ type, refusalText }: { type: number; refusalText: string }) {
    const task = gameData.taskList.getTaskByType(type)
    const send = () => facade.selfDataMessageSender.sendTaskQuick(task!.taskId)
    if (task)
      sendOnce(this, {
        requestId: `tasks ${type}`,
        send,
        button: 'sendBtn_Copy0',
      })
    else facade.tipsManager.quickTip.show(refusalText)
  }
}
