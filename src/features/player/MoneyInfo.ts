import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'

// The slots of the list, in the order in which they are sent; the fifth means nothing.
const DIAMONDS = 0
const BOUND_DIAMONDS = 1
const COPPER = 2
const RECHARGE_SCORE = 3
const HONOUR = 5
const SLOT_COUNT = 6

/** Prices in diamonds that bound ones pay too. */
const ANY_DIAMONDS = 5
const CLUB_CONTRIBUTION = 4
const PRESTIGE = 8

const SLOT_BY_TYPE: Readonly<Record<number, number>> = {
  1: DIAMONDS,
  2: BOUND_DIAMONDS,
  3: COPPER,
  6: HONOUR,
  9: RECHARGE_SCORE,
  10: 4,
}

/** The number that a money type has in its texts. */
const TEXT_BY_TYPE: Readonly<Record<number, number>> = { 1: 1, 2: 2, 3: 3, 4: 4, 6: 5, 8: 6 }

const GAIN_TEXTS: readonly (readonly [slot: number, name: string])[] = [
  [DIAMONDS, '钻石'],
  [BOUND_DIAMONDS, '绑定钻石'],
  [COPPER, '铜币'],
  [HONOUR, '荣誉'],
]

/** The kind of gain for which an icon flies at once. */
const ORDINARY_GAIN = 1

const UNKNOWN = -1

/** The own player's money. Whatever grows is told in the chat; the first values after a login are no gain. */
export class MoneyInfo extends EventDispatcher {
  list = noMoney()
  /** The score at the beginning of a day: 1 is today, 2 yesterday. */
  readonly chongZhiScore = new Map<number, number>()
  readonly xiaoFeiScore = new Map<number, number>()
  /** The contribution to the club. */
  banggong = UNKNOWN

  setMoney(data: ByteArray) {
    const oldList = this.list
    this.list = Array.from({ length: SLOT_COUNT }, () => data.readInt())
    for (const [slot, name] of GAIN_TEXTS) {
      const gain = this.list[slot]! - oldList[slot]!
      if (oldList[slot]! >= 0 && gain > 0) this.tellGain(slot, gain, name)
    }
    readScores(data, this.chongZhiScore)
    readScores(data, this.xiaoFeiScore)
    this.tellChange()
  }

  /** The club contribution, which comes apart from the others. */
  setMoney6(value: number) {
    if (this.banggong === value) return
    if (this.banggong >= 0 && value > this.banggong) appendGain(value - this.banggong, '贡献')
    this.banggong = value
    this.tellChange()
  }

  /** Given a price for each slot. */
  moneyEnough(prices?: readonly number[] | null) {
    return !prices || this.list.every((money, slot) => money >= (prices[slot] ?? 0))
  }

  money0Enough(price: number) {
    return price <= this.list[DIAMONDS]!
  }

  money1Enough(price: number) {
    return price <= this.list[DIAMONDS]! + this.list[BOUND_DIAMONDS]!
  }

  money2Enough(price: number) {
    return price <= this.list[COPPER]!
  }

  /** Prestige is never enough. */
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
    const text = TEXT_BY_TYPE[type]
    return text ? getText(`money.name${text}`) : ''
  }

  showNotEnoughTip(type: number) {
    const text = TEXT_BY_TYPE[type]
    if (text) facade.tipsManager.quickTip.show(getText(`moneyInfo.tips${text}`))
  }

  getScore() {
    return this.list[RECHARGE_SCORE]!
  }

  getTodayRecharge() {
    return this.getRechargeSince(1)
  }

  /** What was recharged since the day of a moment, given in seconds. */
  getChongZhiScore(startTime: number) {
    const { serverTime } = gameData
    return this.getRechargeSince(serverTime.getBetweenTimeDay(startTime, serverTime.getSystemTimeSec()) + 1)
  }

  clearData() {
    this.list = noMoney()
    this.banggong = UNKNOWN
    this.chongZhiScore.clear()
    this.xiaoFeiScore.clear()
  }

  /** A day that the server does not name began without any score. */
  private getRechargeSince(day: number) {
    return this.getScore() - (this.chongZhiScore.get(day) ?? 0)
  }

  private tellGain(slot: number, gain: number, name: string) {
    appendGain(gain, name)
    const itemId = getMoneyItem(slot)
    if (itemId && gameData.isShowGetTip) facade.commonTick.addGetItemEffect(itemId, ORDINARY_GAIN)
  }

  private tellChange() {
    this.tell(EventNames.playerInfo_moneyUpdate)
  }
}

function noMoney() {
  return Array<number>(SLOT_COUNT).fill(UNKNOWN)
}

function appendGain(gain: number, name: string) {
  gameData.chatInfo.appendSystemItem(`获得[0xFFF100]${gain}${name}[-]`)
}

/** The item whose icon stands for a money, if it has one. */
function getMoneyItem(slot: number) {
  const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
  return [money0Item, money1Item, money2Item][slot]
}

/** Days that are not sent keep their score. */
function readScores(data: ByteArray, scores: Map<number, number>) {
  for (let left = data.readByte(); left > 0; left--) scores.set(data.readByte(), data.readInt())
}
