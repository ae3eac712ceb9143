import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { EARLY_SECONDS } from '../treasureRules'
import { showBox } from './treasureRows'

export interface Box {
  readonly templateId: number
  readonly endTime: number
}

/** Text, look and action of a box's button. */
export interface BoxButton {
  text: string
  action?: () => unknown
  kind?: 'off' | 'invite'
  isLit?: boolean
  price?: number
}

const FRAMES = { off: 'btn/ui_btn1_4.png', invite: 'btn/ui_btn1_3.png', on: 'btn/ui_btn1_2.png' }
const DONE = '挖宝成功'

/** Base of the rows for boxes that are being dug out, with a countdown and a button. */
export abstract class familyTreasuresItemTwo<Kind extends Box> extends QVNode {
  protected box!: Kind
  private action: () => unknown = () => {}

  constructor() {
    super('familyTreasuresItem2.ExportJson')
    this.onPressInList({ messagebtn: () => this.action.call(this) })
  }

  /** Factor for the rewards that are shown. */
  protected get rewardFactor() {
    return 1
  }

  /** Whether the countdown for the box has begun. */
  protected get isCountingDown() {
    return true
  }

  protected abstract describePlayers(): string
  /** The button for the current state of the box. */
  protected abstract getButton(): BoxButton

  initView(box: Kind) {
    this.box = box
    const row = showBox(this, box.templateId, this.rewardFactor)
    this.setTexts({ nameLabel_Copy0: this.describePlayers() })
    if (this.isCountingDown)
      this.countDown('time_label', this.timeLeft, {
        onSecond: this.updateBtnState,
        onEnd: this.finish,
      })
    else {
      this.countDown('time_label', 0)
      this.setTexts({ time_label: getText('familyTreasuresItemOne.text1', (row?.need_time ?? 0) / 3600) })
    }
    this.updateBtnState()
  }

  protected get timeLeft() {
    return Math.max(0, this.box.endTime - EARLY_SECONDS - gameData.serverTime.getSystemTimeSec())
  }

  protected updateBtnState() {
    const { text, action = () => {}, kind, isLit = false, price = 0 } = this.getButton()
    this.action = action
    this.setTexts({ messagebtn: text })
    this.find('messagebtn', QVImageView).setFrame(FRAMES[kind ?? 'on'])
    lightButton(this, 'messagebtn', isLit)
    this.reveal(price > 0, 'moneyIcon')
  }

  private finish() {
    this.setTexts({ time_label: [DONE, ColorType.lightGreen] })
    this.updateBtnState()
  }
}
