import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { Node } from '../../engine/Node'
import type { QVNode } from '../widgets/QVNode'
import { ask } from './ask'
import { sendOnce } from './sendOnce'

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

export interface Purchase extends Price {
  /** The question with the price in it. Without one, and for what costs nothing, nobody is asked. */
  question?: string
  /** Of `noAlertUtils`: the player may switch the question off for today. */
  key?: string
  send: () => unknown
  /** The code of the server's answer: until it comes, nothing is sent a second time. */
  answer?: number
  /** It is pale until then. */
  button?: Node | string
  /** What it comes to by the time he agrees: a higher price is asked anew, and nothing is bought without one. */
  renew?: () => Purchase | null
}

/** Looks whether the player can pay, asks him, and sends. Says whether he can pay now. */
export function pay(owner: QVNode, purchase: Purchase) {
  if (!canPay(purchase)) return false
  const { price, money = Money.anyDiamonds, question, key } = purchase
  if (question && price > 0) {
    const note = money === Money.anyDiamonds ? getText('moneyInfo.canBindGold') : ''
    ask(owner, { text: question + note, key, yes: () => agree(owner, purchase) })
  } else send(owner, purchase)
  return true
}

/** What he had may be spent by the time he answers, and what he wanted may cost more, or be gone. */
function agree(owner: QVNode, asked: Purchase) {
  const purchase = asked.renew ? asked.renew() : asked
  if (!purchase) return
  if (purchase.price > asked.price) pay(owner, purchase)
  else if (canPay(purchase)) send(owner, purchase)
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

function send(owner: QVNode, { answer, send, button }: Purchase) {
  if (answer === undefined) send()
  else sendOnce(owner, answer, send, button)
}
