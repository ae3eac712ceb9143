import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const AWARD_TYPE = 6
/** The lowest immortal rank with a gift. */
const FIRST_RANK = 2
const PLAIN = 1
const DOUBLE = 2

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
      leftBtn: () => this.claim(PLAIN, 'leftBtn'),
      rightBtn: this.claimDoubleOrPay,
    })
    this.follow(gameData.statInfo, EventNames.returnGiftInfo, this.updateView)
    this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.dispose)
    this.updateView()
  }

  /** Undefined for immortal ranks without a gift. */
  private get row() {
    const { awardTemplateList } = gameData.allTemplates
    return awardTemplateList.getTypeList(AWARD_TYPE)?.[gameData.selfPlayerInfo!.xianwei - FIRST_RANK]
  }

  private initView() {
    const { row } = this
    const { serverTime } = gameData
    const awards = row?.awardList ?? []
    showItems(this, 'cell', awards)
    showItems(
      this,
      'tCell',
      awards.map(([id = 0, count = 0]) => [id, count * DOUBLE]),
    )
    this.setTexts({
      expNum1: row?.condition,
      expNum2: row && Number.parseInt(row.condition, 10) * DOUBLE,
    })
    const left = serverTime.secondsOfDay - serverTime.getZeroPassTime()
    for (const label of ['time1', 'time2']) this.countDown(label, left)
  }

  updateView() {
    const { isLeftGetAward, isRightGetAward } = gameData.statInfo.returnGiftInfo
    const look = { ready: getText('ReturnGiftPanel.text1'), unearned: getText('ReturnGiftPanel.text2') }
    showClaim(this, isLeftGetAward ? 'claimed' : 'ready', { button: 'leftBtn', ...look })
    const right = hasPaid() ? 'ready' : 'unearned'
    showClaim(this, isRightGetAward ? 'claimed' : right, { button: 'rightBtn', ...look })
    this.reveal(isLeftGetAward !== 0, 'imgGet1')
    this.reveal(isRightGetAward !== 0, 'imgGet2')
  }

  private claimDoubleOrPay() {
    if (!this.row) return
    if (hasPaid()) return this.claim(DOUBLE, 'rightBtn')
    this.dispose()
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }

  private claim(id: number, button: string) {
    if (!this.row) return
    const send = () => facade.accountMessageSender.sendGetReturnGift(id)
    sendOnce(this, { requestId: `return gift ${id}`, send, button })
  }
}

const hasPaid = () => gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() > 0
