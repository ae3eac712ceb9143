import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { NO_COUNT, showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { getEarlyBossPrice, PERSONAL_BOSS_SECONDS_PER_DIAMOND } from '../copyRules'
import { describeFreeButton, enterBoss } from './enterBoss'
import { RESPAWNED_TEXT } from './formatNextRespawn'
import { LootFlag, showLootFlags } from './lootFlags'

/** For each card: what its boss drops, and the weekdays on which it is recommended (1 is Monday). */
const CARDS = [
  { days: [1, 2, 3], loot: [LootFlag.boxes, LootFlag.equipment, LootFlag.treasures] },
  { days: [4, 5], loot: [LootFlag.mounts, LootFlag.wings] },
  { days: [6, 7], loot: [LootFlag.pets, LootFlag.footprints] },
]

const FIGURE = { scale: 0.8, feetY: -32 }

/** The card of a personal boss. A fight is free once its cooldown is over, and costs diamonds before. */
export class BossPersonItemView extends QVNode {
  /** 0 while the card is empty. */
  private copyId = 0
  /** The current price of a fight, in diamonds. */
  private price = 0

  constructor(private readonly index: number) {
    super('bossPersonItemView.ExportJson')
    this.showPicture('itemBg', 'outPic/strength_bg4.png')
    this.setTexts({
      desLabel1: getText('BossWorldPanel.text12'),
      desLabel2: getText('BossWorldPanel.text13'),
    })
    this.onPressInList({ freeBtn__1: this.enterForFree, payBtn__1: this.payAndEnter })
    this.follow(facade.dispatcher, EventNames.guide_challengePersonBoss, this.guideChallenge)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.showRecommendationAndLoot)
    this.showRecommendationAndLoot()
    this.showPrice(0)
  }

  /** Without a copy id the card is empty. */
  setData(copyId = 0) {
    const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[getOwnRank() - 1]
    this.copyId = mission ? copyId : 0
    this.showMission(mission)
    this.countDownToRespawn(copyId)
  }

  private showMission(mission: CopyMissionTemplateInfo | undefined) {
    const boss = showBoss(this, 'characterLayer', mission?.bossId, FIGURE)
    this.setTexts({ nameLabel: boss?.name, conditionLabel: mission && NameType.getSelfXianweiName() })
    showItems(this, 'cell', mission?.awards[0], NO_COUNT)
  }

  private countDownToRespawn(copyId: number) {
    const { lastRevertTime: respawnTime = 0 } = gameData.statInfo.statCopyList.get(copyId) ?? {}
    const secondsUntilRespawn = respawnTime - gameData.serverTime.getSystemTimeSec()
    // For a free boss `onEnd` runs at once, and replaces the zero that the countdown has written into the label.
    this.countDown('timeLabel', secondsUntilRespawn, {
      onSecond: secondsLeft =>
        this.showPrice(getEarlyBossPrice(secondsLeft, PERSONAL_BOSS_SECONDS_PER_DIAMOND)),
      onEnd: this.showFreeFight,
    })
  }

  private showFreeFight() {
    this.showPrice(0)
    this.setTexts({ timeLabel: this.copyId ? getText(RESPAWNED_TEXT) : '' })
  }

  private showPrice(price: number) {
    this.price = price
    const hasBoss = this.copyId > 0
    const isFree = price === 0
    const { isOpen, caption } = describeFreeButton(this.copyId)
    this.reveal(hasBoss && isFree, 'freeBtn__1')
    this.reveal(hasBoss && !isFree, 'payBtn__1')
    this.setTexts({ 'freeBtn__1/btnLabel': caption, 'payBtn__1/priceLabel2': price })
    lightButton(this, 'freeBtn__1', hasBoss && isFree && isOpen)
  }

  private showRecommendationAndLoot() {
    const { days, loot } = CARDS[this.index]!
    this.reveal(days.includes(gameData.serverTime.getWeekDay()), 'tuiJianFlag')
    showLootFlags(this, loot)
  }

  private enterForFree() {
    if (this.copyId) enterBoss(this, this.copyId, 'freeBtn__1')
  }

  private payAndEnter() {
    const { copyId } = this
    pay(this, () => {
      // While the player is asked, a new day may bring another boss.
      if (this.copyId !== copyId) return null
      const { price } = this
      return {
        price,
        isPriceShown: true,
        question: getText('BossWorldPanel.text16', price),
        noAlertKey: facade.noAlertUtils.PERSONBOSS,
        send: () => enterBoss(this, copyId, 'payBtn__1'),
      }
    })
  }

  /** Called by the tutorial. Fights the boss on the first card, if that costs no diamonds. */
  private guideChallenge() {
    const isFirstCard = this.index === 0
    if (isFirstCard && this.find('freeBtn__1').visible) this.enterForFree()
  }
}
