import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'

// Indexes into `list`, in the order in which the server sends the amounts
const DIAMONDS_INDEX = 0
const BOUND_DIAMONDS_INDEX = 1
const COPPER_INDEX = 2
const RECHARGE_SCORE_INDEX = 3
const UNUSED_SCORE_INDEX = 4
const HONOUR_INDEX = 5
const LIST_LENGTH = 6

// Money types that have no amount in `list`
const CLUB_CONTRIBUTION_TYPE = 4
const ANY_DIAMONDS_TYPE = 5 // bound and unbound ones together
const PRESTIGE_TYPE = 8 // players never have any

/** The index of an amount in `list`, by money type. */
const INDEX_BY_TYPE: Readonly<Record<number, number>> = {
  1: DIAMONDS_INDEX,
  2: BOUND_DIAMONDS_INDEX,
  3: COPPER_INDEX,
  6: HONOUR_INDEX,
  9: RECHARGE_SCORE_INDEX,
  10: UNUSED_SCORE_INDEX,
}

/** The number at the end of the text keys `money.name…` and `moneyInfo.tips…`, by money type. */
const TEXT_NUMBER_BY_TYPE: Readonly<Record<number, number>> = { 1: 1, 2: 2, 3: 3, 4: 4, 6: 5, 8: 6 }

/** The names with which gains are written to the chat. */
const GAIN_NAMES: readonly (readonly [index: number, name: string])[] = [
  [DIAMONDS_INDEX, '钻石'],
  [BOUND_DIAMONDS_INDEX, '绑定钻石'],
  [COPPER_INDEX, '铜币'],
  [HONOUR_INDEX, '荣誉'],
]

/** For a gain of this type, `GetItemEffect` shows the icon without a delay. */
const ORDINARY_GAIN = 1

/** An amount that the server has not sent yet. */
const UNKNOWN = -1

/** The local player's money. Gains are written to the chat, except for the first amounts after a login. */
export class MoneyInfo extends EventDispatcher {
  /** The amounts, in the order of the indexes above. */
  list = makeUnknownAmounts()
  // The recharge score (充值) and the spending score (消费) at the beginning of each day: 1 is today, 2 yesterday.
  readonly chongZhiScore = new Map<number, number>()
  readonly xiaoFeiScore = new Map<number, number>()
  /** The club contribution (帮贡). */
  banggong = UNKNOWN

  setMoney(data: ByteArray) {
    const oldList = this.list
    this.list = Array.from({ length: LIST_LENGTH }, () => data.readInt())
    for (const [index, name] of GAIN_NAMES) {
      const oldAmount = oldList[index]!
      const gain = this.list[index]! - oldAmount
      const isFirstAmount = oldAmount < 0
      if (gain > 0 && !isFirstAmount) this.announceGain(index, gain, name)
    }
    readScores(data, this.chongZhiScore)
    readScores(data, this.xiaoFeiScore)
    this.announceChange()
  }

  /** Sets the club contribution, which has a message of its own. */
  setMoney6(value: number) {
    if (this.banggong === value) return
    if (this.banggong >= 0 && value > this.banggong) writeGainToChat(value - this.banggong, '贡献')
    this.banggong = value
    this.announceChange()
  }

  /** Whether the player can pay all prices. `prices` has the same order as `list`. */
  moneyEnough(prices?: readonly number[] | null) {
    return !prices || this.list.every((amount, index) => amount >= (prices[index] ?? 0))
  }

  /** Whether the player can pay a price in unbound diamonds. */
  money0Enough(price: number) {
    return price <= this.list[DIAMONDS_INDEX]!
  }

  /** Whether the player can pay a price in bound and unbound diamonds together. */
  money1Enough(price: number) {
    return price <= this.list[DIAMONDS_INDEX]! + this.list[BOUND_DIAMONDS_INDEX]!
  }

  /** Whether the player can pay a price in copper. */
  money2Enough(price: number) {
    return price <= this.list[COPPER_INDEX]!
  }

  /** Whether the player can pay a price in a money type. A price in prestige can never be paid. */
  moneyEnoughByType(type: number, money: number) {
    if (type === PRESTIGE_TYPE) return false
    if (type === ANY_DIAMONDS_TYPE) return this.money1Enough(money)
    const amount = this.getMoneyCountByType(type)
    return amount !== undefined && money <= amount
  }

  /** How much money of a type the player has. Undefined for a type that has no amount of its own. */
  getMoneyCountByType(type: number) {
    if (type === PRESTIGE_TYPE) return 0
    if (type === CLUB_CONTRIBUTION_TYPE) return this.banggong
    const index = INDEX_BY_TYPE[type]
    return index === undefined ? undefined : this.list[index]
  }

  getMoneyNameByType(type: number) {
    const textNumber = TEXT_NUMBER_BY_TYPE[type]
    return textNumber ? getText(`money.name${textNumber}`) : ''
  }

  showNotEnoughTip(type: number) {
    const textNumber = TEXT_NUMBER_BY_TYPE[type]
    if (textNumber) facade.tipsManager.quickTip.show(getText(`moneyInfo.tips${textNumber}`))
  }

  /** The total recharge score. */
  getScore() {
    return this.list[RECHARGE_SCORE_INDEX]!
  }

  getTodayRecharge() {
    return this.getRechargeSince(1)
  }

  /** How much was recharged since the beginning of the day that contains `startTime`, in server seconds. */
  getChongZhiScore(startTime: number) {
    const { serverTime } = gameData
    const daysAgo = serverTime.getBetweenTimeDay(startTime, serverTime.getSystemTimeSec())
    return this.getRechargeSince(daysAgo + 1)
  }

  clearData() {
    this.list = makeUnknownAmounts()
    this.banggong = UNKNOWN
    this.chongZhiScore.clear()
    this.xiaoFeiScore.clear()
  }

  /** `day` 1 is today, 2 yesterday. If the server has not sent the score at the beginning of that day, it was 0. */
  private getRechargeSince(day: number) {
    return this.getScore() - (this.chongZhiScore.get(day) ?? 0)
  }

  private announceGain(index: number, gain: number, name: string) {
    writeGainToChat(gain, name)
    const itemId = getIconItemId(index)
    if (itemId && gameData.isShowGetTip) facade.commonTick.addGetItemEffect(itemId, ORDINARY_GAIN)
  }

  private announceChange() {
    this.tell(EventNames.playerInfo_moneyUpdate)
  }
}

function makeUnknownAmounts() {
  return Array<number>(LIST_LENGTH).fill(UNKNOWN)
}

function writeGainToChat(gain: number, name: string) {
  gameData.chatInfo.appendSystemItem(`获得[0xFFF100]${gain}${name}[-]`)
}

/** The item whose icon represents this money; undefined for money without an icon. */
function getIconItemId(index: number) {
  const { money0Item, money1Item, money2Item } = gameData.allTemplates.itemTemplateList
  if (index === DIAMONDS_INDEX) return money0Item
  if (index === BOUND_DIAMONDS_INDEX) return money1Item
  return index === COPPER_INDEX ? money2Item : undefined
}

/** Reads the scores at the beginning of each day. Days that the message does not contain keep their score. */
function readScores(data: ByteArray, scores: Map<number, number>) {
  for (let left = data.readByte(); left > 0; left--) scores.set(data.readByte(), data.readInt())
}
