import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'

// Indexes into `list`, in the order in which the server sends the amounts; index 4 is not used.
const DIAMONDS = 0
const BOUND_DIAMONDS = 1
const COPPER = 2
const RECHARGE_SCORE = 3
const HONOUR = 5
const SLOT_COUNT = 6

// Money types without a slot in `list`. A price in any diamonds can be paid with bound and unbound ones.
const ANY_DIAMONDS = 5
const CLUB_CONTRIBUTION = 4
const PRESTIGE = 8

/** Money types, as prices have them, with their index into `list`. */
const SLOT_BY_TYPE: Readonly<Record<number, number>> = {
  1: DIAMONDS,
  2: BOUND_DIAMONDS,
  3: COPPER,
  6: HONOUR,
  9: RECHARGE_SCORE,
  10: 4,
}

/** The number at the end of the text keys `money.name…` and `moneyInfo.tips…`, by money type. */
const TEXT_NUMBER_BY_TYPE: Readonly<Record<number, number>> = { 1: 1, 2: 2, 3: 3, 4: 4, 6: 5, 8: 6 }

const GAIN_TEXTS: readonly (readonly [slot: number, name: string])[] = [
  [DIAMONDS, '钻石'],
  [BOUND_DIAMONDS, '绑定钻石'],
  [COPPER, '铜币'],
  [HONOUR, '荣誉'],
]

/** The gain type whose icon flies without a delay. */
const ORDINARY_GAIN = 1

const UNKNOWN = -1

/** The own player's money. Gains are written to the chat, except for the first amounts after a login. */
export class MoneyInfo extends EventDispatcher {
  list = makeUnknownAmounts()
  // The recharge score (充值) and the spending score (消费) at the beginning of each day: 1 is today, 2 yesterday.
  readonly chongZhiScore = new Map<number, number>()
  readonly xiaoFeiScore = new Map<number, number>()
  /** The club contribution (帮贡). */
  banggong = UNKNOWN

  setMoney(data: ByteArray) {
    const oldList = this.list
    this.list = Array.from({ length: SLOT_COUNT }, () => data.readInt())
    for (const [slot, name] of GAIN_TEXTS) {
      const gain = this.list[slot]! - oldList[slot]!
      if (oldList[slot]! >= 0 && gain > 0) this.announceGain(slot, gain, name)
    }
    readScores(data, this.chongZhiScore)
    readScores(data, this.xiaoFeiScore)
    this.tellChange()
  }

  /** Sets the club contribution, which has a message of its own. */
  setMoney6(value: number) {
    if (this.banggong === value) return
    if (this.banggong >= 0 && value > this.banggong) writeGainToChat(value - this.banggong, '贡献')
    this.banggong = value
    this.tellChange()
  }

  /** Whether the player can pay all prices. They are listed like the amounts in `list`. */
  moneyEnough(prices?: readonly number[] | null) {
    return !prices || this.list.every((money, slot) => money >= (prices[slot] ?? 0))
  }

  /** Whether the player can pay a price in unbound diamonds. */
  money0Enough(price: number) {
    return price <= this.list[DIAMONDS]!
  }

  /** Whether the player can pay a price in bound and unbound diamonds together. */
  money1Enough(price: number) {
    return price <= this.list[DIAMONDS]! + this.list[BOUND_DIAMONDS]!
  }

  /** Whether the player can pay a price in copper. */
  money2Enough(price: number) {
    return price <= this.list[COPPER]!
  }

  /** Whether the player can pay a price in a money type. A price in prestige can never be paid. */
  moneyEnoughByType(type: number, money: number) {
    if (type === ANY_DIAMONDS) return this.money1Enough(money)
    const count = type === PRESTIGE ? undefined : this.getMoneyCountByType(type)
    return count !== undefined && money <= count
  }

  getMoneyCountByType(type: number) {
    if (type === PRESTIGE) return 0
    if (type === CLUB_CONTRIBUTION) return this.banggong
    const slot = SLOT_BY_TYPE[type]
    return slot === undefined ? undefined : this.list[slot]
  }

  getMoneyNameByType(type: number) {
    const text = TEXT_NUMBER_BY_TYPE[type]
    return text ? getText(`money.name${text}`) : ''
  }

  showNotEnoughTip(type: number) {
    const text = TEXT_NUMBER_BY_TYPE[type]
    if (text) facade.tipsManager.quickTip.show(getText(`moneyInfo.tips${text}`))
  }

  /** The total recharge score. */
  getScore() {
    return this.list[RECHARGE_SCORE]!
  }

  getTodayRecharge() {
    return this.getRechargeSince(1)
  }

  /** How much was recharged since the beginning of the day that contains `startTime`, in server seconds. */
  getChongZhiScore(startTime: number) {
    const { serverTime } = gameData
    return this.getRechargeSince(serverTime.getBetweenTimeDay(startTime, serverTime.getSystemTimeSec()) + 1)
  }

  clearData() {
    this.list = makeUnknownAmounts()
    this.banggong = UNKNOWN
    this.chongZhiScore.clear()
    this.xiaoFeiScore.clear()
  }

  /** `day` counts backwards from 1, today. The score was 0 at the beginning of days that the server has not sent. */
  private getRechargeSince(day: number) {
    return this.getScore() - (this.chongZhiScore.get(day) ?? 0)
  }

  private announceGain(slot: number, gain: number, name: string) {
    writeGainToChat(gain, name)
    const itemId = getIconItemId(slot)
    if (itemId && gameData.isShowGetTip) facade.commonTick.addGetItemEffect(itemId, ORDINARY_GAIN)
  }

  private tellChange() {
    this.tell(EventNames.playerInfo_moneyUpdate)
  }
}

function makeUnknownAmounts() {
  return Array<number>(SLOT_COUNT).fill(UNKNOWN)
}

function writeGainToChat(gain: number, name: string) {
  gameData.chatInfo.appendSystemItem(`获得[0xFFF100]${gain}${name}[-]`)
}

/** The item whose icon represents this money; undefined for money without an icon. */
function getIconItemId(slot: number) {
  const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
  return [money0Item, money1Item, money2Item][slot]
}

/** Days that the message does not contain keep their score. */
function readScores(data: ByteArray, scores: Map<number, number>) {
  for (let left = data.readByte(); left > 0; left--) scores.set(data.readByte(), data.readInt())
}
