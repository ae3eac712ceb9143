import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { items } from '../content/ids'
import { keep } from './keep'
import type { Playing } from './Player'
import type { Role } from './Role'

/** What money is called when it is missing. */
export const moneyNames = {
  diamonds: '钻石',
  boundDiamonds: '绑钻',
  /** Bound ones first. */
  anyDiamonds: '钻石',
  copper: '铜币',
  honour: '荣誉',
  contribution: '帮贡',
  /** All that was ever paid. */
  recharged: '充值',
} as const

export type Money = keyof typeof moneyNames

/** As the client's rows number it. */
const types: Readonly<Record<number, Money>> = {
  1: 'diamonds',
  2: 'boundDiamonds',
  3: 'copper',
  4: 'contribution',
  5: 'anyDiamonds',
  6: 'honour',
  9: 'recharged',
}

/** The places in the client's list. Contribution is in none: the club tells it. */
const slots: Partial<Record<Money, number>> = {
  diamonds: 0,
  boundDiamonds: 1,
  copper: 2,
  recharged: 3,
  honour: 5,
}

/** Things that are money as soon as somebody has them. */
const moneyThings: Readonly<Record<number, Money>> = {
  [items.diamond]: 'diamonds',
  [items.boundDiamond]: 'boundDiamonds',
  [items.copper]: 'copper',
  [items.honour]: 'honour',
  [items.contribution]: 'contribution',
}

const contributionOf = keep((_role: Role) => ({ count: 0 }))

export const findMoneyThing = (templateId: number): Money | undefined => moneyThings[templateId]

/** The money that a row names by its number. */
export function moneyOfType(type: number) {
  const money = types[type]
  if (!money) throw new RangeError(`no money of type ${type}`)
  return money
}

export function countMoney(role: Role, kind: Money): number {
  if (kind === 'anyDiamonds') return countMoney(role, 'diamonds') + countMoney(role, 'boundDiamonds')
  if (kind === 'contribution') return contributionOf(role).count
  return role.self.money.amounts[slots[kind]!]!
}

/** Gives, or takes a negative amount that is there. Prices are paid with `pay`. */
export function changeMoney(player: Playing, kind: Money, amount: number) {
  if (amount === 0) return
  addMoney(player.role, kind, amount)
  if (kind === 'contribution') player.role.world.contributionChanged.tell(player)
  else sendMoney(player)
}

/** More than this the client reads as a debt. */
const FULL_PURSE = 2 ** 31 - 1

/** For a role that nobody plays yet: its player reads it at his login. */
export function addMoney(role: Role, kind: Money, amount: number) {
  if (kind === 'anyDiamonds') {
    const bound = Math.max(amount, -countMoney(role, 'boundDiamonds'))
    addMoney(role, 'boundDiamonds', bound)
    addMoney(role, 'diamonds', amount - bound)
  } else if (kind === 'contribution') contributionOf(role).count += amount
  else {
    const { amounts } = role.self.money
    const slot = slots[kind]!
    amounts[slot] = Math.min(FULL_PURSE, amounts[slot]! + amount)
  }
}

export function sendMoney(player: Playing) {
  player.send(ProtocolCodes.MONEY_UPDATE, out => player.role.self.money.writeTo(out))
}
