import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { QVNode } from '../widgets/QVNode'
import { ask } from './ask'
import { type Request, sendOnce, warnIfPending } from './sendOnce'

/** The kinds of money in prices. */
export const Money = {
  diamonds: 1,
  boundDiamonds: 2,
  copper: 3,
  contribution: 4,
  /** Bound and normal diamonds together. The bound ones are spent first. */
  anyDiamonds: 5,
  honour: 6,
} as const

/** How much money of a kind the player has; 0 if it is not known yet. */
export function countMoney(money: number) {
  const moneyInfo = gameData.selfPlayerInfo?.moneyInfo
  const count = (type: number) => Math.max(0, moneyInfo?.getMoneyCountByType(type) ?? 0)
  return money === Money.anyDiamonds ? count(Money.diamonds) + count(Money.boundDiamonds) : count(money)
}

export interface Price {
  /** The total price. */
  price: number
  /** One of `Money`, by default `anyDiamonds`. */
  money?: number
  /** The message for a player with too little money. By default it is the usual one for this kind of money. */
  notEnoughText?: string
}

export type Purchase = Price & {
  /** The question before the purchase, including the price. Without a question or a price the player is not asked. */
  question?: string
  /** The panel shows the price. A player with too little money is then told so at once, instead of being asked. */
  isPriceShown?: boolean
  /** Asks even if the price is 0, because the player gives up something else. */
  asksAlways?: boolean
  /** One of the keys in `noAlertUtils`. Lets the player switch the question off for today. */
  noAlertKey?: string
} & (Request | OwnRequest)

/** A purchase that sends its request itself, for example through `enterOnce`. */
interface OwnRequest {
  requestId?: undefined
  send(): unknown
}

/**
 * Asks for confirmation, checks whether the player can pay, and sends the purchase. A player with too little money is
 * asked, too, if only the question names the price.
 *
 * `offer` is called again after the confirmation, since the price may have changed in the meantime. A higher price
 * needs a new confirmation, and an offer that has become null is not bought.
 */
export function pay(owner: QVNode, offer: () => Purchase | null) {
  const purchase = offer()
  if (!purchase) return
  const isPending = purchase.requestId !== undefined && warnIfPending(owner, purchase)
  if (isPending) return
  const { price, question, asksAlways, isPriceShown } = purchase
  const needsConsent = question && (price > 0 || asksAlways)
  const namesNewPrice = needsConsent && !isPriceShown
  if (!namesNewPrice && !canPay(purchase)) return
  if (needsConsent) askForConsent(owner, purchase, offer)
  else sendPurchase(owner, purchase)
}

function askForConsent(owner: QVNode, purchase: Purchase, offer: () => Purchase | null) {
  const { price, money = Money.anyDiamonds, question = '', noAlertKey } = purchase
  const mayUseBoundDiamonds = price > 0 && money === Money.anyDiamonds
  const text = mayUseBoundDiamonds ? question + getText('moneyInfo.canBindGold') : question
  ask(owner, { text, noAlertKey, yes: () => buyAfterConsent(owner, price, offer) })
}

function buyAfterConsent(owner: QVNode, confirmedPrice: number, offer: () => Purchase | null) {
  const purchase = offer()
  if (!purchase) return
  // The player must agree to a higher price even if he has switched the question off for today.
  if (purchase.price > confirmedPrice) pay(owner, () => askEachTime(offer()))
  else if (canPay(purchase)) sendPurchase(owner, purchase)
}

function askEachTime(purchase: Purchase | null) {
  return purchase && { ...purchase, noAlertKey: undefined }
}

/** Checks whether the player has enough money. If not, a message tells him so. */
export function canPay({ price, money = Money.anyDiamonds, notEnoughText }: Price) {
  const moneyInfo = gameData.selfPlayerInfo?.moneyInfo
  if (!moneyInfo) return false
  if (moneyInfo.moneyEnoughByType(money, price)) return true
  const { quickTip } = facade.tipsManager
  if (notEnoughText) quickTip.show(notEnoughText)
  else moneyInfo.showNotEnoughTip(money === Money.anyDiamonds ? Money.diamonds : money)
  return false
}

function sendPurchase(owner: QVNode, purchase: Purchase) {
  const { noAlertKey } = purchase
  const startReading = () => noAlertKey && facade.noAlertUtils.startReading(noAlertKey)
  if (purchase.requestId === undefined) {
    purchase.send()
    startReading()
    return
  }
  const onEnd = () => {
    startReading()
    purchase.onEnd?.call(owner)
  }
  sendOnce(owner, { ...purchase, onEnd })
}
