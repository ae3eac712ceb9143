import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { items } from '../content/ids'
import type { ActivePlayer } from './Player'
import { perOwner } from './perOwner'
import type { Role } from './Role'

/** The names that players read when money is missing. */
export const moneyNames = {
  diamonds: '钻石',
  boundDiamonds: '绑钻',
  /** Prices in diamonds of either kind: bound ones are spent first. */
  anyDiamonds: '钻石',
  copper: '铜币',
  honour: '荣誉',
  contribution: '帮贡',
  /** The sum of all real payments that the role has ever made, as a score (`SCORE_PER_YUAN`). */
  recharged: '充值',
} as const

export type Money = keyof typeof moneyNames

/** The kinds of money, by their numbers in the client's table rows. */
const moneyByType: Readonly<Record<number, Money>> = {
  1: 'diamonds',
  2: 'boundDiamonds',
  3: 'copper',
  4: 'contribution',
  5: 'anyDiamonds',
  6: 'honour',
  9: 'recharged',
}

/** The index of each money in the client's list. Contribution is not in it: the club feature sends it. */
const indexInClientList: Partial<Record<Money, number>> = {
  diamonds: 0,
  boundDiamonds: 1,
  copper: 2,
  recharged: 3,
  honour: 5,
}

/** Items that turn into money when a player receives them. */
const moneyByItem: Readonly<Record<number, Money>> = {
  [items.diamond]: 'diamonds',
  [items.boundDiamond]: 'boundDiamonds',
  [items.copper]: 'copper',
  [items.honour]: 'honour',
  [items.contribution]: 'contribution',
}

/** A role's club contribution: what it has now, and all that it ever earned. */
const contributionOf = perOwner((_role: Role) => ({ count: 0, earned: 0 }))

export const findMoneyOfItem = (templateId: number): Money | undefined => moneyByItem[templateId]

/** The money that a table row names by its number. */
export function moneyOfType(type: number) {
  const money = moneyByType[type]
  if (!money) throw new RangeError(`no money of type ${type}`)
  return money
}

/** All club contribution that the role ever earned. Spending does not reduce it. */
export function earnedContributionOf(role: Role) {
  return contributionOf(role).earned
}

export function countMoney(role: Role, kind: Money): number {
  if (kind === 'anyDiamonds') return countMoney(role, 'diamonds') + countMoney(role, 'boundDiamonds')
  if (kind === 'contribution') return contributionOf(role).count
  return role.self.money.amounts[indexInClientList[kind]!]!
}

/** Adds money, or takes it if the amount is negative. The caller checks that there is enough: use `pay` for prices. */
export function changeMoney(player: ActivePlayer, kind: Money, amount: number) {
  if (amount === 0) return
  addMoney(player.role, kind, amount)
  if (kind === 'contribution') player.role.world.contributionChanged.emit(player)
  else sendMoney(player)
}

/** The client would read a larger number as a negative one. */
const MAX_AMOUNT = 2 ** 31 - 1

/** Changes the amount without telling the player, who reads it at his login. */
export function addMoney(role: Role, kind: Money, amount: number) {
  if (kind === 'anyDiamonds') return addAnyDiamonds(role, amount)
  if (kind === 'contribution') return addContribution(role, amount)
  const { amounts } = role.self.money
  const index = indexInClientList[kind]!
  amounts[index] = Math.min(MAX_AMOUNT, amounts[index]! + amount)
}

/** Changes the amount of diamonds of either kind: a price takes bound ones first, and a gain is bound. */
function addAnyDiamonds(role: Role, amount: number) {
  const boundAmount = Math.max(amount, -countMoney(role, 'boundDiamonds'))
  addMoney(role, 'boundDiamonds', boundAmount)
  addMoney(role, 'diamonds', amount - boundAmount)
}

function addContribution(role: Role, amount: number) {
  const contribution = contributionOf(role)
  contribution.count += amount
  contribution.earned += Math.max(0, amount)
}

export function sendMoney(player: ActivePlayer) {
  player.send(ProtocolCodes.MONEY_UPDATE, out => player.role.self.money.writeTo(out))
}
