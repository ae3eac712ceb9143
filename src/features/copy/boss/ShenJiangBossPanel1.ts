import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { lightButton } from '../../../ui/common/light'
import { canPay, pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { showItems } from '../../../ui/common/showItem'
import { GENERAL_RATES, getBossPrice } from '../copyRules'
import { findBossAwards } from '../window/missions'
import { BossPanel } from './BossPanel'
import { describeFree, enterBoss } from './enterBoss'

const SLOTS = [0, 1, 2]
/** The type of the awards that the generals leave. */
const AWARDS = 3
/** Who has less of the boss's strength is warned. */
const LEAST_PART = 0.8
const TEN_THOUSAND = 10000

/** Three divine generals: free after their hour, and for diamonds before. */
export class ShenJiangBossPanel1 extends BossPanel {
  /** Diamonds for each at this moment. */
  private readonly prices = SLOTS.map(() => 0)
  private readonly copyIds = gameData.allTemplates.copyTemplateList.WORLDBOSSGOD_IDLIST

  constructor() {
    super('bossGodPanel.ExportJson')
    this.showPicture('bg', 'outPic/ui_bossBg1.png')
    for (const slot of SLOTS) this.onPress({ [`challengeBtn${slot + 1}__1`]: () => this.challenge(slot) })
    this.follow(facade.dispatcher, EventNames.copy_reset, this.refreshWorldBossGod)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.refreshWorldBossGod)
    this.reveal(false, 'goldIcon1', 'goldIcon2', 'goldIcon3')
    // He may press before there is an answer.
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

  /** One of whom the server says nothing stays away. */
  private showGeneral(slot: number) {
    const general = gameData.bossItemList.godBossList.get(this.copyIds[slot]!)
    if (!general) return
    const number = slot + 1
    const { monsterId, time } = general
    const boss = showBoss(this, `item${number}`, monsterId)
    showItems(this, `cell${number}`, findBossAwards(AWARDS, monsterId))
    this.setTexts({
      [`tuiJianLabel${number}`]: getText('BossWorldPanel.text9', (boss?.fightValue ?? 0) / TEN_THOUSAND),
    })
    this.countDown(`timesLabel${number}`, time - gameData.serverTime.getSystemTimeSec(), {
      onSecond: secondsLeft => this.showPrice(slot, getBossPrice(secondsLeft, GENERAL_RATES[slot]!)),
      onEnd: () => {
        this.showPrice(slot, 0)
        this.setTexts({ [`timesLabel${number}`]: getText('BossWorldPanel.text4') })
      },
    })
  }

  private showPrice(slot: number, price: number) {
    const number = slot + 1
    const isFree = price === 0
    const { isOpen, caption } = describeFree(this.copyIds[slot]!)
    this.prices[slot] = price
    this.setTexts({
      [`priceLabel${number}`]: isFree ? '' : price,
      [`challengeBtn${number}__1/btnLabel`]: isFree ? caption : '',
    })
    this.reveal(!isFree, `goldIcon${number}`)
    lightButton(this, `challengeBtn${number}__1`, isFree && isOpen)
  }

  private challenge(slot: number) {
    const price = this.prices[slot]!
    const general = gameData.bossItemList.godBossList.get(this.copyIds[slot]!)
    if (!general) return
    if (gameData.bossItemList.godBossRestNum <= 0 && price > 0) {
      facade.tipsManager.quickTip.show('付费次数已用完')
      return
    }
    if (!canPay({ price })) return
    const boss = gameData.allTemplates.monsterTemplateList.list.get(general.monsterId)
    const isStrong = (gameData.selfPlayerInfo?.combat ?? 0) >= LEAST_PART * (boss?.fightValue ?? 0)
    if (isStrong) this.payAndEnter(slot, facade.noAlertUtils.SHENJIANG_BOSS)
    else {
      ask(this, { text: '你当前战力远低于副本的参考战力，是否继续进入？', yes: () => this.payAndEnter(slot) })
    }
  }

  private payAndEnter(slot: number, key?: string) {
    pay(this, () => {
      const price = this.prices[slot]!
      return { price, question: getText('BossWorldPanel.text16', price), key, send: () => this.enter(slot) }
    })
  }

  private enter(slot: number) {
    enterBoss(this, this.copyIds[slot]!, `challengeBtn${slot + 1}__1`)
  }
}
