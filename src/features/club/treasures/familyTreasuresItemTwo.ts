import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { lightButton } from '../../../ui/common/light'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { EARLY_CLAIM_SECONDS } from '../treasureRules'
import { describeDigTime, showBox } from './treasureRows'

export interface Box {
  readonly templateId: number
  readonly endTime: number
}

const BUTTON_PICTURES = {
  normal: 'btn/ui_btn1_2.png',
  invite: 'btn/ui_btn1_3.png',
  disabled: 'btn/ui_btn1_4.png',
}

/** The button of a row, in the current state of its box. */
export interface BoxButton {
  text: string
  look?: keyof typeof BUTTON_PICTURES
  onPress?: () => unknown
  /** Whether the button is highlighted. */
  isLit?: boolean
  /** Whether the text begins with a price in diamonds. */
  hasPrice?: boolean
}

const DUG_OUT_TEXT = '挖宝成功'

/** Base of the rows for boxes that members dig out. Each has a countdown and a button. */
export abstract class familyTreasuresItemTwo<Kind extends Box> extends QVNode {
  protected box!: Kind
  private button: BoxButton | null = null

  constructor() {
    super('familyTreasuresItem2.ExportJson')
    this.onPressInList({ messagebtn: () => this.button?.onPress?.call(this) })
  }

  /** The shown counts of the rewards are multiplied by this. */
  protected get rewardFactor() {
    return 1
  }

  /** Whether the countdown runs. Otherwise the row shows how long it takes to dig out the box. */
  protected get isCountingDown() {
    return true
  }

  /** The text about the owner or the helper. */
  protected abstract describePlayers(): string
  protected abstract getButton(): BoxButton

  initView(box: Kind) {
    this.box = box
    const template = showBox(this, box.templateId, this.rewardFactor)
    this.setTexts({ nameLabel_Copy0: this.describePlayers() })
    if (this.isCountingDown) this.startCountDown()
    else {
      // Stops the countdown for the box that this row has shown before.
      this.countDown('time_label', 0)
      this.setTexts({ time_label: describeDigTime(template?.need_time) })
    }
    this.updateBtnState()
  }

  /** Seconds until the box can be claimed. */
  protected get timeLeft() {
    return Math.max(0, this.box.endTime - EARLY_CLAIM_SECONDS - gameData.serverTime.getSystemTimeSec())
  }

  private startCountDown() {
    this.countDown('time_label', this.timeLeft, {
      onSecond: this.updateBtnState,
      onEnd: this.showDugOut,
    })
  }

  private updateBtnState() {
    this.button = this.getButton()
    const { text, look = 'normal', isLit = false, hasPrice = false } = this.button
    this.setTexts({ messagebtn: text })
    this.find('messagebtn', QVImageView).setFrame(BUTTON_PICTURES[look])
    lightButton(this, 'messagebtn', isLit)
    this.reveal(hasPrice, 'moneyIcon')
  }

  private showDugOut() {
    this.setTexts({ time_label: [DUG_OUT_TEXT, ColorType.lightGreen] })
    this.updateBtnState()
  }
}
