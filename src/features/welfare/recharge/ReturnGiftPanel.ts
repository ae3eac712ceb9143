import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { type ClaimState, showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { ReturnGift } from '../welfareMessages'

/** The lowest immortal rank with a gift. */
const LOWEST_GIFT_RANK = 2

/** A gift for a player who returns after a long absence, and a double one if he makes a payment on that day. */
export class ReturnGiftPanel extends QVPanel {
  constructor() {
    super('returnGiftPanel.ExportJson')
    this.showPicture('imgTitle', 'outPic/ui_comeBack.png')
    this.showPicture('imgAward1', 'outPic/ui_award100.png')
    this.showPicture('imgAward2', 'outPic/ui_award200.png')
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.initView)
    this.initView()
    this.onPress({
      closeBtn: this.dispose,
      leftBtn: () => this.claim(ReturnGift.plain, 'leftBtn'),
      rightBtn: this.claimDoubleOrPay,
    })
    this.follow(gameData.statInfo, EventNames.returnGiftInfo, this.updateView)
    this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.dispose)
    this.updateView()
  }

  /** The gift for the player's immortal rank. Undefined for ranks without a gift. */
  private get row() {
    const gifts = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.returnGift) ?? []
    return gifts[gameData.selfPlayerInfo!.xianwei - LOWEST_GIFT_RANK]
  }

  private initView() {
    const { row } = this
    const items = row?.awardList ?? []
    const doubleItems = items.map(([id = 0, count = 0]) => [id, count * 2])
    showItems(this, 'cell', items)
    showItems(this, 'tCell', doubleItems)
    // The gift's experience is written in its condition.
    const experience = row?.condition
    this.setTexts({ expNum1: experience, expNum2: experience && Number.parseInt(experience, 10) * 2 })
    for (const label of ['time1', 'time2']) this.countDown(label, gameData.serverTime.getSecondsLeftToday())
  }

  updateView() {
    const { isLeftGetAward, isRightGetAward } = gameData.statInfo.returnGiftInfo
    const unclaimedDouble = hasPaid() ? 'ready' : 'unearned'
    this.showButton('leftBtn', isLeftGetAward ? 'claimed' : 'ready')
    this.showButton('rightBtn', isRightGetAward ? 'claimed' : unclaimedDouble)
    this.reveal(isLeftGetAward !== 0, 'imgGet1')
    this.reveal(isRightGetAward !== 0, 'imgGet2')
  }

  private showButton(button: string, state: ClaimState) {
    const ready = getText('ReturnGiftPanel.text1')
    const unearned = getText('ReturnGiftPanel.text2')
    showClaim(this, state, { button, ready, unearned })
  }

  private claimDoubleOrPay() {
    if (!this.row) return
    if (hasPaid()) {
      this.claim(ReturnGift.double, 'rightBtn')
      return
    }
    this.dispose()
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }

  /** `gift` is one of `ReturnGift`. */
  private claim(gift: number, button: string) {
    if (!this.row) return
    const send = () => facade.accountMessageSender.sendGetReturnGift(gift)
    sendOnce(this, { requestId: `return gift ${gift}`, send, button })
  }
}

/** Whether the player has made a payment today, which the double gift requires. */
function hasPaid() {
  return gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() > 0
}
