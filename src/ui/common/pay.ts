import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { QVNode } from '../widgets/QVNode'
import { ask } from './ask'
import { isHeldBack, type Request, sendOnce } from './sendOnce'

/** The kinds of money, as prices name them. */
export const Money = {
  diamonds: 1,
  boundDiamonds: 2,
  copper: 3,
  contribution: 4,
  /** Bound ones are taken first. */
  anyDiamonds: 5,
  honour: 6,
} as const

/** How much the player has; what nobody knows counts as nothing. */
export function countMoney(money: number) {
  const moneyInfo = gameData.selfPlayerInfo?.moneyInfo
  const count = (type: number) => Math.max(0, moneyInfo?.getMoneyCountByType(type) ?? 0)
  return money === Money.anyDiamonds ? count(Money.diamonds) + count(Money.boundDiamonds) : count(money)
}

export interface Price {
  /** The whole of it, for as many as are bought. */
  price: number
  /** `Money.anyDiamonds` where nothing else is said. */
  money?: number
  /** What the player is told when he has too little, in place of the money's own text. */
  missing?: string
}

export type Purchase = Price & {
  /** With the price in it. Without one, and for most of what costs nothing, nobody is asked. */
  question?: string
  /** Something else is lost with it. */
  asksAlways?: boolean
  /** Of `noAlertUtils`: the player may switch the question off for today. */
  key?: string
} & (Request | OwnRequest)

/** Where the way into a copy, say, is asked for in its own way. */
interface OwnRequest {
  what?: undefined
  send(): unknown
}

/**
 * Looks whether the player can pay, asks him, and sends; says whether he can pay now. The offer is made anew when he
 * agrees, since he may have thought about it for long: a higher price is asked anew, and what is gone is not bought.
 */
export function pay(owner: QVNode, offer: () => Purchase | null): boolean {
  const purchase = offer()
  if (!purchase || (purchase.what !== undefined && isHeldBack(owner, purchase)) || !canPay(purchase))
    return false
  const { price, money = Money.anyDiamonds, question, asksAlways, key } = purchase
  if (question && (price > 0 || asksAlways)) {
    const note = price > 0 && money === Money.anyDiamonds ? getText('moneyInfo.canBindGold') : ''
    ask(owner, { text: question + note, key, yes: () => agree(owner, price, offer) })
  } else send(owner, purchase)
  return true
}

function agree(owner: QVNode, price: number, offer: () => Purchase | null) {
  const purchase = offer()
  if (!purchase) return
  // To the price that he has read he may have agreed for the whole day, to this one not.
  if (purchase.price > price) pay(owner, () => withoutKey(offer()))
  else if (canPay(purchase)) send(owner, purchase)
}

function withoutKey(purchase: Purchase | null) {
  return purchase && { ...purchase, key: undefined }
}

/** Tells the player what he is short of. */
export function canPay({ price, money = Money.anyDiamonds, missing }: Price) {
  const moneyInfo = gameData.selfPlayerInfo?.moneyInfo
  if (!moneyInfo) return false
  if (moneyInfo.moneyEnoughByType(money, price)) return true
  const { quickTip } = facade.tipsManager
  if (missing) quickTip.show(missing)
  else moneyInfo.showNotEnoughTip(money === Money.anyDiamonds ? Money.diamonds : money)
  return false
}

function send(owner: QVNode, purchase: Purchase) {
  if (purchase.what === undefined) purchase.send()
  else sendOnce(owner, purchase)
}
