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
import { QUICK_FINISH_PRICE } from '../../tasks/taskMessages'

/** The tasks of an activity that can be finished at once for diamonds. */
interface QuickTasks {
  /** One of `TaskType`. */
  type: number
  refusalText: string
}

// The ids of the two activities whose tasks can be finished at once
const RING_TASKS_ID = 18
const CLUB_TASKS_ACTIVITY_ID = 19
const QUICK_TASKS_BY_ACTIVITY: Readonly<Record<number, QuickTasks>> = {
  [RING_TASKS_ID]: { type: TaskType.ring, refusalText: '无法完成环任务' },
  [CLUB_TASKS_ACTIVITY_ID]: { type: TaskType.club, refusalText: '无法完成家族任务' },
}

/** A row for a daily activity, with a button that leads to it. */
export class LlItemView extends QVNode {
  private readonly model = gameData.activityInfo

  constructor(private readonly info: DailyActivityTemplateInfo) {
    super('activityCommonItem.ExportJson')
    this.setTexts({ typeNameLabel: info.name, numLabel: `x${info.activity}` })
    if (this.quickTasks) {
      this.setTexts({ btnLabel: '完 成' })
      this.find('sendBtn_Copy0', QVImageView).setFrame('btn/ui_btn1_3.png')
    }
    this.onPressInList({ sendBtn_Copy0: this.goToActivity })
    this.follow(this.model, EventNames.activity_infoUpdate, this.update)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.update)
    this.update()
  }

  /** Undefined if the tasks of this activity cannot be finished at once. */
  private get quickTasks() {
    return QUICK_TASKS_BY_ACTIVITY[this.info.templateId]
  }

  /** How often the activity can still be done today. Until the server has sent the number, it is the daily maximum. */
  private get countLeft() {
    return this.model.infoList.get(this.info.templateId) ?? this.info.count
  }

  private update() {
    const { level } = this.info
    const isLocked = level > (gameData.selfPlayerInfo?.level ?? 0)
    const isOpen = !isLocked && this.countLeft > 0
    this.setTexts({
      infoLabel: this.countLeft,
      stateLabel: isLocked ? [`${level}级开放`, ColorType.red] : ['已完成', ColorType.green],
    })
    this.reveal(isOpen, 'sendBtn_Copy0', 'btnLabel')
    this.reveal(!isOpen, 'stateLabel')
  }

  private goToActivity() {
    const { triggers } = this.info
    if (this.quickTasks) pay(this, this.describePurchase)
    else if (triggers.length > 0) facade.triggerManager.handlerList(triggers)
  }

  /** Finishing all remaining tasks of today. Called again when the player confirms, since midnight brings new tasks. */
  private readonly describePurchase = (): Purchase | null => {
    const { quickTasks } = this
    if (!quickTasks || this.countLeft === 0) return null
    const price = QUICK_FINISH_PRICE * this.countLeft
    return {
      price,
      question: getText('LlItemView.text1', price),
      noAlertKey: facade.noAlertUtils.COPLATETASK,
      notEnoughText: '钻石不足',
      send: () => this.finishTasks(quickTasks),
    }
  }

  private finishTasks({ type, refusalText }: QuickTasks) {
    const task = gameData.taskList.getTaskByType(type)
    if (!task) {
      facade.tipsManager.quickTip.show(refusalText)
      return
    }
    sendOnce(this, {
      requestId: `tasks ${type}`,
      send: () => facade.selfDataMessageSender.sendTaskQuick(task.taskId),
      button: 'sendBtn_Copy0',
    })
  }
}
