import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { ask } from '../../../ui/common/ask'
import { lightButton } from '../../../ui/common/light'
import { canPay, pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { showItems } from '../../../ui/common/showItem'
import { findBossAwards } from '../bossAwards'
import { DIVINE_GENERAL_SECONDS_PER_DIAMOND, getEarlyBossPrice } from '../copyRules'
import { BossPanel } from './BossPanel'
import { describeFreeButton, enterBoss } from './enterBoss'
import { RESPAWNED_TEXT } from './formatNextRespawn'

/** The indexes of the generals. In the layout, the names of their widgets end with numbers from 1. */
const SLOTS = [0, 1, 2]
/** The generals stand on the ground of the background, whatever their size is. */
const FEET_Y = -32
/** The player is warned if his combat power is below this share of the boss's. */
const MIN_COMBAT_POWER_RATIO = 0.8
const TEN_THOUSAND = 10000

/** The three divine generals (神将). A fight is free after the respawn, and costs diamonds before. */
export class ShenJiangBossPanel1 extends BossPanel {
  /** The current price of each fight, in diamonds. */
  private readonly prices = SLOTS.map(() => 0)
  private readonly generalCopyIds = gameData.allTemplates.copyTemplateList.WORLDBOSSGOD_IDLIST

  constructor() {
    super('bossGodPanel.ExportJson')
    this.showPicture('bg', 'outPic/ui_bossBg1.png')
    for (const slot of SLOTS)
      this.onPress({ [`challengeBtn${slot + 1}__1`]: () => this.challengeGeneral(slot) })
    this.follow(facade.dispatcher, EventNames.copy_reset, this.refreshWorldBossGod)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.refreshWorldBossGod)
    this.reveal(false, 'goldIcon1', 'goldIcon2', 'goldIcon3')
    // Shows the last known state: the player may press a button before the server answers.
    this.refreshWorldBossGod()
    facade.copyMessageSender.sendCopyResetInfo()
  }

  private refreshWorldBossGod() {
    this.setTexts({
      desLabel: getText('BossWorldPanel.text11'),
      timesLabel: getText('ClubInfoView.text20', gameData.bossItemList.godBossRestNum),
    })
    for (const slot of SLOTS) this.showGeneral(slot)
  }

  /** Undefined until the server has sent the general. */
  private getGeneral(slot: number) {
    return gameData.bossItemList.godBossList.get(this.generalCopyIds[slot]!)
  }

  private showGeneral(slot: number) {
    const general = this.getGeneral(slot)
    if (!general) return
    const { monsterId, time: respawnTime } = general
    const number = slot + 1
    const boss = showBoss(this, `item${number}`, monsterId, { feetY: FEET_Y })
    const combat = (boss?.fightValue ?? 0) / TEN_THOUSAND
    showItems(this, `cell${number}`, findBossAwards(AwardType.general, monsterId))
    this.setTexts({ [`tuiJianLabel${number}`]: getText('BossWorldPanel.text9', combat) })
    this.startCountDown(slot, respawnTime)
  }

  /** Until the general respawns, the price of a fight falls with the time left. */
  private startCountDown(slot: number, respawnTime: number) {
    const label = `timesLabel${slot + 1}`
    const secondsPerDiamond = DIVINE_GENERAL_SECONDS_PER_DIAMOND[slot]!
    this.countDown(label, respawnTime - gameData.serverTime.getSystemTimeSec(), {
      onSecond: secondsLeft => this.showPrice(slot, getEarlyBossPrice(secondsLeft, secondsPerDiamond)),
      onEnd: () => {
        this.showPrice(slot, 0)
        this.setTexts({ [label]: getText(RESPAWNED_TEXT) })
      },
    })
  }

  private showPrice(slot: number, price: number) {
    this.prices[slot] = price
    const number = slot + 1
    const isFree = price === 0
    const { isOpen, caption } = describeFreeButton(this.generalCopyIds[slot]!)
    this.setTexts({
      [`priceLabel${number}`]: isFree ? '' : price,
      [`challengeBtn${number}__1/btnLabel`]: isFree ? caption : '',
    })
    this.reveal(!isFree, `goldIcon${number}`)
    lightButton(this, `challengeBtn${number}__1`, isFree && isOpen)
  }

  private challengeGeneral(slot: number) {
    const general = this.getGeneral(slot)
    if (!general) return
    const price = this.prices[slot]!
    const canStillPayToday = gameData.bossItemList.godBossRestNum > 0
    if (price > 0 && !canStillPayToday) {
      facade.tipsManager.quickTip.show('付费次数已用完')
      return
    }
    if (!canPay({ price })) return
    if (isPlayerStrongEnough(general.monsterId)) {
      this.payAndEnter(slot, facade.noAlertUtils.SHENJIANG_BOSS)
      return
    }
    ask(this, { text: '你当前战力远低于副本的参考战力，是否继续进入？', yes: () => this.payAndEnter(slot) })
  }

  /** With `noAlertKey`, the player can choose not to be asked about the price again. */
  private payAndEnter(slot: number, noAlertKey?: string) {
    pay(this, () => {
      const price = this.prices[slot]!
      return {
        price,
        question: getText('BossWorldPanel.text16', price),
        noAlertKey,
        send: () => enterBoss(this, this.generalCopyIds[slot]!, `challengeBtn${slot + 1}__1`),
      }
    })
  }
}

function isPlayerStrongEnough(monsterId: number) {
  const { fightValue = 0 } = gameData.allTemplates.monsterTemplateList.list.get(monsterId) ?? {}
  return (gameData.selfPlayerInfo?.combat ?? 0) >= MIN_COMBAT_POWER_RATIO * fightValue
}
