import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { OfferedBox } from '../FamilyTreasuresInfo'
import { DIG_REQUEST, getLimits, isMemberOrAsk, showBox } from './treasureRows'

const HOUR = 3600

/** A box on offer. */
export class familyTreasuresItemOne extends QVNode {
  private offer = new OfferedBox()

  /** The page sends the request and reports its success, because this row is gone by then. */
  constructor(private readonly page: QVNode) {
    super('familyTreasuresItem1.ExportJson')
    this.onPressInList({ messagebtn: this.dig })
  }

  updateInfo(offer: OfferedBox) {
    this.offer = offer
    const box = showBox(this, offer.templateId)
    this.setTexts({ time_label: getText('familyTreasuresItemOne.text1', (box?.need_time ?? 0) / HOUR) })
    this.showPrice()
  }

  /** A dig is free as soon as the waiting time is over. */
  showPrice() {
    const { price } = this
    this.reveal(price > 0, 'moneyIcon')
    this.setTexts({ messagebtn: getText(`familyTreasuresItemOne.text${price > 0 ? 2 : 4}`, price) })
    lightButton(this, 'messagebtn', price === 0)
  }

  private get price() {
    const isFree = gameData.serverTime.getSystemTimeSec() >= gameData.familyTreasuresInfo.wabaoNextTimes
    const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
    return isFree ? 0 : (boxes.getBoxInfoById(this.offer.templateId)?.wabao_cost ?? 0)
  }

  private dig() {
    const { familyTreasuresInfo: info } = gameData
    if (!isMemberOrAsk(this)) return
    if (info.wabaoTimes >= (getLimits()?.wabao_times ?? 0)) {
      facade.tipsManager.quickTip.show(getText('familyTreasuresItemOne.text5'))
      return
    }
    const { offer, page } = this
    pay(page, () => {
      if (this.isDisposed || this.offer.position !== offer.position) return null
      const { price } = this
      const count = info.myBoxList.length
      return {
        price,
        question: getText('familyTreasuresItemOne.text3', price),
        noAlertKey: 'familyTreasuresItemOne',
        requestId: DIG_REQUEST,
        send: () => facade.familyTreasuresMessageSender.openTreasures(offer.position),
        button: this.find('messagebtn'),
        onEnd: () => {
          if (info.myBoxList.length > count)
            facade.tipsManager.quickTip.show(getText('familyTreasuresItemOne.text6'))
        },
      }
    })
  }
}
