import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { closeWindow } from '../closeAtMidnight'
import { showFirstPrizes, showHalos } from './rechargePrizes'

const TIERS = [1, 2, 3]
/** The last day of the server on which payments count. */
const LAST_DAY = 2
const NONE = -1

/** The bar's percentage in each tier: where the tier starts, and what each point of the recharge score adds. */
const BAR_BY_TIER = [
  { start: 0, step: 0.25 },
  { start: 15, step: 0.0565 },
  { start: 50, step: 0.0833 },
]

const listTiers = () => gameData.allTemplates.openActivityTemplateList.openLeiChongList.slice(0, TIERS.length)
const isClaimed = (id: number) => (gameData.openInfo.getSelfInfoById(id)?.count ?? 0) !== 0

export function areAllTiersClaimed() {
  const tiers = listTiers()
  return tiers.length === TIERS.length && tiers.every(({ id }) => isClaimed(id))
}

/** The recharge gifts of a server's first day: a god weapon, clothes and a phantom pet. */
export class OpenLeiChongPanel extends QVPanel {
  private readonly tiers = listTiers()
  private readonly goals = this.tiers.map(({ conditionList }) => conditionList[0]?.[0] ?? 0)
  /** How many goals are reached. */
  private _currentChargeLevel = 0
  /** The index of the lowest tier that can be claimed. */
  private _canAcceptLevel = NONE
  private readonly glows: (Disposable | null)[] = []

  constructor() {
    super('openLeiChongPanel.ExportJson')
    this.showPicture('borad', 'outPic/openLeiChongBg.png')
    this.setTexts({
      content1: getText('OpenLeiChongPanel.text4'),
      content2: getText('OpenLeiChongPanel.text5'),
      timeTips: getText('OpenLeiChongPanel.text6'),
    })
    showFirstPrizes(this, 10, 10)
    showHalos(this, 15)
    this.initView()
    this.onPress({ rechargeBtn: this.claimOrPay })
    this.follow(gameData.selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.updateView)
    this.follow(gameData.openInfo, EventNames.playerInfo_selfInfo_Update, this.updateView1)
  }

  private initView() {
    const { serverTime, openServerTime } = gameData
    this.countDown('timeLabel', openServerTime + serverTime.secondsOfDay - serverTime.getSystemTimeSec())
    for (const tier of TIERS) {
      const row = this.tiers[tier - 1]
      this.reveal(false, `hadGetFlag${tier}`)
      this.setTexts({
        [`goodsLabel${tier}`]: getText(`OpenLeiChongPanel.text${tier}`),
        [`proValue${tier}`]: row && getText('OpenLeiChongPanel.text7', this.goals[tier - 1]),
      })
      showItems(this, `cell${tier}`, row?.awardList)
    }
    this.updateView()
    this.updateView1()
  }

  /** Updates the progress towards the next goal. */
  updateView() {
    this._currentChargeLevel = 0
    const { serverTime, openServerTime, selfPlayerInfo } = gameData
    if (serverTime.getOpenDayByCurrentTime() > LAST_DAY || this.goals.length === 0) return
    const score = selfPlayerInfo!.moneyInfo.getChongZhiScore(openServerTime)
    const level = this.goals.filter(goal => score >= goal).length
    this._currentChargeLevel = level
    const bar = this.find('countBar', QVProgressBar)
    const next = this.goals[level]
    this.reveal(next !== undefined, 'content1', 'content2', 'goldValueLabel', 'goodsNameLabel')
    if (next === undefined) {
      bar.setPercent(100)
      return
    }
    const { start, step } = BAR_BY_TIER[level]!
    bar.setPercent((score - (this.goals[level - 1] ?? 0)) * step + start)
    this.setTexts({
      goldValueLabel: getText('ClubCreationView.text8', next - score),
      goodsNameLabel: getText(`OpenLeiChongPanel.text${8 + level}`),
    })
  }

  /** Updates which tiers can be claimed. The button claims the lowest of them. */
  updateView1() {
    if (areAllTiersClaimed()) return closeWindow()
    const canClaimTier = (i: number) => this._currentChargeLevel > i && !isClaimed(this.tiers[i]!.id)
    this._canAcceptLevel = this.tiers.findIndex((_, i) => canClaimTier(i))
    this.tiers.forEach(({ id }, i) => {
      this.reveal(isClaimed(id), `hadGetFlag${i + 1}`)
      this.setGlow(i, canClaimTier(i))
    })
    const canClaim = this._canAcceptLevel !== NONE
    this.showPicture('rechargeBtn/rechargeBtnImg', `outPic/dailyFR_btnBg${canClaim ? '2' : ''}.png`)
    lightButton(this, 'rechargeBtn', canClaim)
  }

  private setGlow(tier: number, isGlowing: boolean) {
    const { OPENLEICHONG_EFFECT } = gameData.allTemplates.effectTemplateList
    if (!isGlowing) this.glows[tier] = this.drop(this.glows[tier])
    else this.glows[tier] ??= showEffect(this, `icon${tier + 1}`, OPENLEICHONG_EFFECT, { x: 17, y: 15 })
  }

  private claimOrPay() {
    const tier = this.tiers[this._canAcceptLevel]
    if (!tier) {
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      closeWindow()
      return
    }
    const send = () => facade.selfDataMessageSender.sendOpenAwardGet(tier.id)
    sendOnce(this, { requestId: `recharge goal ${tier.id}`, send, button: 'rechargeBtn' })
  }
}
