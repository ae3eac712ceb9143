import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { disableBriefly } from '../../../ui/common/disableBriefly'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { closeWindow } from '../closeAtMidnight'
import { showFirstPrizes, showHalos } from './rechargePrizes'

const RECHARGE_TIERS = [1, 2, 3]
/** The last day of the server on which payments count for these gifts. */
const LAST_PAYMENT_DAY = 2
const NO_TIER = -1

/**
 * The progress bar on the way to each recharge tier: its percentage at the start, and what each tenth of a yuan adds.
 * `prizeKey` is the text with the name of the main prize.
 */
const PROGRESS_BY_TIER = [
  { startPercent: 0, percentPerPoint: 0.25, prizeKey: 'OpenLeiChongPanel.text8' },
  { startPercent: 15, percentPerPoint: 0.0565, prizeKey: 'OpenLeiChongPanel.text9' },
  { startPercent: 50, percentPerPoint: 0.0833, prizeKey: 'OpenLeiChongPanel.text10' },
]

/** The table rows of today's recharge tiers. */
function listTiers() {
  return gameData.allTemplates.openActivityTemplateList.openLeiChongList.slice(0, RECHARGE_TIERS.length)
}

function isClaimed(tierId: number) {
  const claims = gameData.openInfo.getSelfInfoById(tierId)?.count ?? 0
  return claims !== 0
}

export function areAllTiersClaimed() {
  const tiers = listTiers()
  return tiers.length === RECHARGE_TIERS.length && tiers.every(({ id }) => isClaimed(id))
}

/** The recharge gifts of a server's first day: a god weapon, clothes and a phantom pet. */
export class OpenLeiChongPanel extends QVPanel {
  private readonly tiers = listTiers()
  /** The payment that each recharge tier requires, in tenths of a yuan. */
  private readonly requiredPayments = this.tiers.map(({ conditionList }) => conditionList[0]?.[0] ?? 0)
  /** How many recharge tiers the player has reached. */
  private _currentChargeLevel = 0
  /** The index of the lowest recharge tier that can be claimed, or `NO_TIER`. */
  private _canAcceptLevel = NO_TIER
  /** The glow of each recharge tier that can be claimed. */
  private readonly glows: (Disposable | null)[] = []

  constructor() {
    super('openLeiChongPanel.ExportJson')
    this.showPicture('borad', 'outPic/openLeiChongBg.png')
    this.setTexts({
      content1: getText('OpenLeiChongPanel.text4'),
      content2: getText('OpenLeiChongPanel.text5'),
      timeTips: getText('OpenLeiChongPanel.text6'),
    })
    showFirstPrizes(this, { clothesX: 10, petX: 10 })
    showHalos(this, { x: 15 })
    this.initView()
    this.onPress({ rechargeBtn: this.claimOrPay })
    this.follow(gameData.selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.updateView)
    this.follow(gameData.openInfo, EventNames.playerInfo_selfInfo_Update, this.updateView1)
  }

  private initView() {
    const { serverTime, openServerTime } = gameData
    this.countDown('timeLabel', openServerTime + serverTime.secondsOfDay - serverTime.getSystemTimeSec())
    for (const tier of RECHARGE_TIERS) {
      const row = this.tiers[tier - 1]
      this.reveal(false, `hadGetFlag${tier}`)
      this.setTexts({
        [`goodsLabel${tier}`]: getText(`OpenLeiChongPanel.text${tier}`),
        [`proValue${tier}`]: row && getText('OpenLeiChongPanel.text7', this.requiredPayments[tier - 1]),
      })
      showItems(this, `cell${tier}`, row?.awardList)
    }
    this.updateView()
    this.updateView1()
  }

  /** Counts the recharge tiers that the player has reached, and shows the progress towards the next one. */
  updateView() {
    this._currentChargeLevel = 0
    const { serverTime, openServerTime, selfPlayerInfo } = gameData
    if (serverTime.getOpenDayByCurrentTime() > LAST_PAYMENT_DAY || this.requiredPayments.length === 0) return
    const paid = selfPlayerInfo!.moneyInfo.getChongZhiScore(openServerTime)
    this._currentChargeLevel = this.requiredPayments.filter(required => paid >= required).length
    this.showProgress(paid)
  }

  private showProgress(paid: number) {
    const tier = this._currentChargeLevel
    const required = this.requiredPayments[tier]
    const bar = this.find('countBar', QVProgressBar)
    this.reveal(required !== undefined, 'content1', 'content2', 'goldValueLabel', 'goodsNameLabel')
    if (required === undefined) {
      bar.setPercent(100)
      return
    }
    const { startPercent, percentPerPoint, prizeKey } = PROGRESS_BY_TIER[tier]!
    const paidForTier = paid - (this.requiredPayments[tier - 1] ?? 0)
    bar.setPercent(startPercent + paidForTier * percentPerPoint)
    this.setTexts({
      goldValueLabel: getText('ClubCreationView.text8', required - paid),
      goodsNameLabel: getText(prizeKey),
    })
  }

  /**
   * Marks the recharge tiers that are claimed or can be claimed. The button claims the lowest tier that can be claimed.
   */
  updateView1() {
    if (areAllTiersClaimed()) {
      closeWindow()
      return
    }
    this._canAcceptLevel = this.tiers.findIndex((_, i) => this.canClaimTier(i))
    this.tiers.forEach(({ id }, i) => {
      this.reveal(isClaimed(id), `hadGetFlag${i + 1}`)
      this.setGlow(i, this.canClaimTier(i))
    })
    const canClaim = this._canAcceptLevel !== NO_TIER
    const picture = canClaim ? 'outPic/dailyFR_btnBg2.png' : 'outPic/dailyFR_btnBg.png'
    this.showPicture('rechargeBtn/rechargeBtnImg', picture)
    lightButton(this, 'rechargeBtn', canClaim)
  }

  private canClaimTier(index: number) {
    const isReached = index < this._currentChargeLevel
    return isReached && !isClaimed(this.tiers[index]!.id)
  }

  private setGlow(index: number, isGlowing: boolean) {
    const { OPENLEICHONG_EFFECT } = gameData.allTemplates.effectTemplateList
    if (!isGlowing) this.glows[index] = this.drop(this.glows[index])
    else this.glows[index] ??= showEffect(this, `icon${index + 1}`, OPENLEICHONG_EFFECT, { x: 17, y: 15 })
  }

  private claimOrPay() {
    const tier = this.tiers[this._canAcceptLevel]
    if (!tier) {
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      closeWindow()
      return
    }
    const send = () => facade.selfDataMessageSender.sendOpenAwardGet(tier.id)
    sendOnce(this, {
      requestId: `recharge goal ${tier.id}`,
      send,
      button: 'rechargeBtn',
      // After the last claim the button opens the payment.
      onEnd: () => disableBriefly(this, 'rechargeBtn'),
    })
  }
}
