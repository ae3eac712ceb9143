import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { OfferedBox } from '../FamilyTreasuresInfo'
import { describeDigTime, OFFERS_REQUEST_ID, requireClub, showBox } from './treasureRows'

const NO_DIGS_LEFT = 'familyTreasuresItemOne.text5'
const DIG_STARTED = 'familyTreasuresItemOne.text6'

/** A box on offer, with the button to dig for it. */
export class familyTreasuresItemOne extends QVNode {
  private offer = new OfferedBox()

  /** The `page` sends the request to dig, because this row may be gone when the answer arrives. */
  constructor(private readonly page: QVNode) {
    super('familyTreasuresItem1.ExportJson')
    this.onPressInList({ messagebtn: this.dig })
  }

  updateInfo(offer: OfferedBox) {
    this.offer = offer
    const box = showBox(this, offer.templateId)
    this.setTexts({ time_label: describeDigTime(box?.need_time) })
    this.showPrice()
  }

  /** Shows the price of a dig. Called again when the next dig becomes free. */
  showPrice() {
    const { price } = this
    const isFree = price === 0
    const text = isFree
      ? getText('familyTreasuresItemOne.text4')
      : getText('familyTreasuresItemOne.text2', price)
    this.reveal(!isFree, 'moneyIcon')
    this.setTexts({ messagebtn: text })
    lightButton(this, 'messagebtn', isFree)
  }

  /** The price of digging for the box, in diamonds. */
  private get price() {
    if (gameData.familyTreasuresInfo.isDigFree) return 0
    const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
    return boxes.getBoxInfoById(this.offer.templateId)?.wabao_cost ?? 0
  }

  private dig() {
    if (!requireClub(this)) return
    if (gameData.familyTreasuresInfo.digsLeft > 0) this.payForDig()
    else facade.tipsManager.quickTip.show(getText(NO_DIGS_LEFT))
  }

  private payForDig() {
    const { familyTreasuresInfo } = gameData
    const { position } = this.offer
    pay(this.page, () => {
      const isOfferGone = this.isDisposed || this.offer.position !== position
      if (isOfferGone) return null
      const { price } = this
      const boxCount = familyTreasuresInfo.ownBoxes.length
      return {
        price,
        question: getText('familyTreasuresItemOne.text3', price),
        noAlertKey: 'familyTreasuresItemOne',
        requestId: OFFERS_REQUEST_ID,
        send: () => facade.familyTreasuresMessageSender.openTreasures(position),
        button: this.find('messagebtn'),
        onEnd: () => {
          const hasNewBox = familyTreasuresInfo.ownBoxes.length > boxCount
          if (hasNewBox) facade.tipsManager.quickTip.show(getText(DIG_STARTED))
        },
      }
    })
  }
}
