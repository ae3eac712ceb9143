import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { payFor } from '../../shop/payFor'

const AWARD_TYPE = 5

/** The month card, which gives an award every day. */
export class WelfareMonthCardView extends QVPanel {
  private readonly card = gameData.allTemplates.payTemplateList.getMonthCardInfo()

  constructor() {
    super('welfareMonthCardView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareMonthCardTitleBg.png')
    this.showPicture('bg', 'outPic/ui_welfareMonthCardBg.png')
    this.onPress({ getBtn: this.claim, payBtn: this.pay })
    this.follow(gameData.welfareInfo, EventNames.welfare_MonthCardUpdate, this.updateView)
    this.setTexts({ priceLabel1: getText('PayItemView.text1', this.card?.price) })
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showAwards)
    this.showAwards()
    this.updateView()
  }

  private showAwards() {
    const awards = gameData.allTemplates.awardTemplateList.getTypeList(AWARD_TYPE)
    const { xianwei } = gameData.selfPlayerInfo!
    const row = awards?.find(({ condition }) => Number.parseInt(condition, 10) === xianwei)
    showItems(this, 'cell', row?.awardList)
  }

  updateView() {
    const { monthCardDays, monthCardIsHasGot, isMonthCardPaid } = gameData.welfareInfo
    const hasCard = monthCardDays > 0
    this.reveal(hasCard, 'getBtn')
    this.reveal(hasCard || isMonthCardPaid, 'dayLabel')
    this.reveal(!hasCard && !isMonthCardPaid, 'payBtn', 'priceLabel1')
    this.setTexts({ dayLabel: hasCard ? getText('welfareResGetBackView.tips1', monthCardDays) : '请稍候' })
    if (!hasCard) return
    showClaim(this, monthCardIsHasGot === 1 ? 'ready' : 'claimed', {
      button: 'getBtn',
      ready: getText('welfareResGetBackView.btn2'),
      claimed: getText('welfareResGetBackView.btn1'),
    })
  }

  private claim() {
    const send = () => facade.welfareMessageSender.sendMonthCardAward()
    sendOnce(this, { requestId: 'month card', send, button: 'getBtn' })
  }

  private pay() {
    if (this.card) payFor(this.card, () => gameData.welfareInfo.monthCardPaid())
  }
}
