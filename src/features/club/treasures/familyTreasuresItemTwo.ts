import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { EARLY } from '../treasureRules'
import { showBox } from './treasureRows'

export interface Box {
  readonly templateId: number
  readonly endTime: number
}

/** What the button says and does. */
export interface Offer {
  text: string
  act?: () => unknown
  kind?: 'off' | 'invite'
  isLit?: boolean
  price?: number
}

const FRAMES = { off: 'btn/ui_btn1_4.png', invite: 'btn/ui_btn1_3.png', on: 'btn/ui_btn1_2.png' }
const DONE = '挖宝成功'

/** A box that is dug for, with what can be done about it. */
export abstract class familyTreasuresItemTwo<Kind extends Box> extends QVNode {
  protected box!: Kind
  private act: () => unknown = () => {}

  constructor() {
    super('familyTreasuresItem2.ExportJson')
    this.onPress({ messagebtn: () => this.act.call(this) }, true)
  }

  /** The award grows with it. */
  protected get factor() {
    return 1
  }

  /** Somebody digs at this moment. */
  protected get isUnderWay() {
    return true
  }

  protected abstract describe(): string
  /** What can be done now. */
  protected abstract getOffer(): Offer

  initView(box: Kind) {
    this.box = box
    const row = showBox(this, box.templateId, this.factor)
    this.setTexts({ nameLabel_Copy0: this.describe() })
    if (this.isUnderWay)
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
    return Math.max(0, this.box.endTime - EARLY - gameData.serverTime.getSystemTimeSec())
  }

  protected updateBtnState() {
    const { text, act = () => {}, kind, isLit = false, price = 0 } = this.getOffer()
    this.act = act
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
