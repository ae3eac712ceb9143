import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { payFor } from '../../shop/payFor'

/** The value of `monthCardIsHasGot` while today's reward can be claimed. */
const CLAIMABLE = 1

/** The month card, which gives a reward every day. */
export class WelfareMonthCardView extends QVPanel {
  private readonly card = gameData.allTemplates.payTemplateList.getMonthCardInfo()

  constructor() {
    super('welfareMonthCardView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareMonthCardTitleBg.png')
    this.showPicture('bg', 'outPic/ui_welfareMonthCardBg.png')
    this.onPress({ getBtn: this.claim, payBtn: this.pay })
    this.setTexts({ priceLabel1: getText('PayItemView.text1', this.card?.price) })
    this.follow(gameData.welfareInfo, EventNames.welfare_MonthCardUpdate, this.updateView)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showRewards)
    this.showRewards()
    this.updateView()
  }

  /** The rewards depend on the player's immortal rank. */
  private showRewards() {
    const { xianwei } = gameData.selfPlayerInfo!
    const rows = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.monthCard)
    const row = rows?.find(({ condition }) => Number.parseInt(condition, 10) === xianwei)
    showItems(this, 'cell', row?.awardList)
  }

  updateView() {
    const { monthCardDays, monthCardIsHasGot, isMonthCardPaid } = gameData.welfareInfo
    const hasCard = monthCardDays > 0
    const canBuy = !hasCard && !isMonthCardPaid
    this.reveal(canBuy, 'payBtn', 'priceLabel1')
    this.reveal(!canBuy, 'dayLabel')
    this.reveal(hasCard, 'getBtn')
    // Until the server has activated a paid card, the label asks the player to wait.
    this.setTexts({ dayLabel: hasCard ? getText('welfareResGetBackView.tips1', monthCardDays) : '请稍候' })
    if (hasCard) this.showClaimButton(monthCardIsHasGot === CLAIMABLE)
  }

  private showClaimButton(canClaim: boolean) {
    showClaim(this, canClaim ? 'ready' : 'claimed', {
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
    if (this.card) payFor(this.card, () => gameData.welfareInfo.markMonthCardPaid())
  }
}
