import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { SCORE_PER_YUAN } from '../../../data/templates/PayTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showAwardName } from '../showAwardName'

/** The numbers of the tabs in their layout names. */
const TABS = [1, 2, 3, 4]
const PICTURE_PATHS = {
  bg1: 'outPic/dailyFirstRechargeBg1.png',
  bg2: 'outPic/dailyFirstRechargeBg2.png',
  bg3: 'outPic/ui_payPanelBg2.png',
  'rechargeBtn/rechargeBtnImg': 'outPic/dailyFR_btnBg.png',
  'rechargeBtn/rechargeBtnImg2': 'outPic/dailyFR_btnBg2.png',
}
/** The mark beside a reward that cannot be won elsewhere. */
const RARE_MARK = 'ImageView_1197143'

/** The daily recharge gifts (每日首充), with a tab for each tier. */
export class DailyFirstRechargePanel extends QVPanel {
  /** The payment that each recharge tier requires, in tenths of a yuan. */
  private readonly _conditionList = gameData.allTemplates.dailyFirstRechargeTemplateList
    .getConditionList()
    .slice(0, TABS.length)
  /** The index of the selected recharge tier. */
  private _selectIndex = -1

  constructor() {
    super('dailyFirstRechargePanel.ExportJson', { closesWithMap: true })
    for (const [name, path] of Object.entries(PICTURE_PATHS)) this.showPicture(name, path)
    this.onPress({ closeBtn: this.dispose, rechargeBtn: this.claimOrPay })
    for (const tab of TABS) this.initTab(tab)
    this.follow(gameData.dailyFirstRechargeInfo, EventNames.dailyRechargeInfoUpdate, this.updateView)
    this.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, this.dispose)
    this.reveal(false, 'hasGotFlag', RARE_MARK)
    this.updateView()
    const firstUnclaimed = this._conditionList.findIndex(condition => getClaimState(condition) !== 'claimed')
    this.selectTabIndex(Math.max(0, firstUnclaimed))
  }

  /** Shows the tab if there is a recharge tier for it in the tables. */
  private initTab(tab: number) {
    const condition = this._conditionList[tab - 1]
    this.reveal(condition !== undefined, `tabBtn${tab}`)
    this.onPress({ [`tabBtn${tab}`]: () => this.selectTabIndex(tab - 1) })
    if (!condition) return
    const yuan = condition / SCORE_PER_YUAN
    this.setTexts({ [`tabBtn${tab}`]: getText('DailyFirstRechargePanel.text1', yuan) })
  }

  selectTabIndex(index: number) {
    const condition = this._conditionList[index]
    if (index === this._selectIndex || condition === undefined) return
    this._selectIndex = index
    for (const tab of TABS) {
      const frame = tab === index + 1 ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_1.png'
      this.find(`tabBtn${tab}`, QVImageView).setFrame(frame)
    }
    const row = gameData.allTemplates.dailyFirstRechargeTemplateList.getTemplate(condition)
    showItems(this, 'cell', row?.awardList)
    showAwardName(this, 'itemNameLabel', row?.awardList[0])
    this.reveal(row?.isShowFlag === 1, RARE_MARK)
    this.updateView()
  }

  updateView() {
    for (const tab of TABS) {
      const hasRedDot = getClaimState(this._conditionList[tab - 1]) === 'ready'
      this.reveal(hasRedDot, `popIcon${tab}`)
    }
    this.showButton(this._conditionList[this._selectIndex])
  }

  /** Shows the button. It claims the gift of the selected recharge tier, or opens the payment if too little is paid. */
  private showButton(condition: number | undefined) {
    const claim = getClaimState(condition)
    const canPay = claim === 'unearned'
    const canClaim = claim === 'ready'
    this.setTexts({ moneyLabel: countMissingYuan(condition) })
    this.reveal(canPay || canClaim, 'rechargeBtn')
    this.reveal(canPay, 'rechargeBtn/rechargeBtnImg')
    this.reveal(canClaim, 'rechargeBtn/rechargeBtnImg2')
    this.reveal(claim === 'claimed', 'hasGotFlag')
    lightButton(this, 'rechargeBtn', canClaim)
  }

  private claimOrPay() {
    const condition = this._conditionList[this._selectIndex]
    if (condition === undefined) return
    if (getClaimState(condition) === 'unearned') {
      this.dispose()
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      return
    }
    const send = () => facade.accountMessageSender.sendGetDailyFirstRechargeAward(condition)
    sendOnce(this, { requestId: `daily recharge ${condition}`, send, button: 'rechargeBtn' })
  }
}

/**
 * Whether the gift of a recharge tier can be claimed. `condition` is the payment that the tier requires; undefined if
 * there is no such tier.
 */
function getClaimState(condition: number | undefined) {
  return condition === undefined ? null : gameData.dailyFirstRechargeInfo.getClaimState(condition)
}

/** What the player must still pay today to reach a recharge tier, in yuan. */
function countMissingYuan(condition = 0) {
  const missing = condition - gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge()
  return Math.ceil(Math.max(0, missing) / SCORE_PER_YUAN)
}
