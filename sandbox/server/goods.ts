import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { items } from '../content/ids'
import { gainExperience } from './growth'
import type { Gift, Inventory } from './Inventory'
import { sendLetter } from './letters'
import { changeMoney, countMoney, findMoneyThing, type Money, moneyNames } from './money'
import type { Playing } from './Player'
import type { Role } from './Role'
import { findItemRow } from './rows'

/** How a thing comes: its icon flies to the bag at once, or the panel that gave it shows it when its time has come. */
export const Gain = { shownLater: 0, flies: 1 } as const

/** Money by its name, and things, with money among them if a row says so: `{ copper: 500, things: row.needItems }`. */
export type Price = Partial<Record<Money, number>> & { things?: readonly Gift[] }

/** Everything or nothing; what is money or experience needs no room. */
export function give(player: Playing, gifts: readonly Gift[]) {
  return trade(player, {}, gifts)
}

/** Everything or nothing. What is missing is said. */
export function pay(player: Playing, price: Price) {
  return trade(player, price, [])
}

/** Takes the price and gives what it buys, or does neither and says why. The price is told first. */
export function trade(player: Playing, price: Price, gifts: readonly Gift[], gain: number = Gain.flies) {
  const { role } = player
  const { money, things } = sumUp(price)
  const refusal =
    findMissing(role, money, things) ?? (hasRoomFor(role.inventory, gifts) ? undefined : '背包已满')
  if (refusal) {
    player.tip(refusal)
    return false
  }
  for (const [kind, amount] of money) changeMoney(player, kind, -amount)
  for (const [templateId, count] of things) role.inventory.takeKind(templateId, count)
  role.inventory.add(gifts.filter(isThing), gain)
  sendItems(player)
  for (const gift of gifts) tellGain(player, gift)
  return true
}

/** By letter when he is away or has no room. */
export function deliver(
  role: Role,
  gifts: readonly Gift[],
  letter: { title: string; text: string },
  gain: number = Gain.flies,
) {
  const player = role.world.findPlayer(role.id)
  if (player && hasRoomFor(role.inventory, gifts)) trade(player, {}, gifts, gain)
  else sendLetter(role, { ...letter, gifts })
}

export function hasRoomFor(inventory: Inventory, gifts: readonly Gift[]) {
  return inventory.hasRoomFor(gifts.filter(isThing))
}

/** Tells what changed in the bags since the last time. */
export function sendItems(player: Playing) {
  const { inventory } = player.role
  if (inventory.hasChanges) {
    player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => inventory.writeChanges(out))
  }
}

/** How much of everything it takes. */
function sumUp({ things: listed = [], ...named }: Price) {
  const money = new Map(Object.entries(named) as [Money, number][])
  const things = new Map<number, number>()
  for (const [templateId, count] of listed) {
    const kind = findMoneyThing(templateId)
    if (kind) money.set(kind, (money.get(kind) ?? 0) + count)
    else things.set(templateId, (things.get(templateId) ?? 0) + count)
  }
  const amounts = [...money.values(), ...things.values()]
  if (!amounts.every(amount => amount >= 0)) throw new RangeError(`a price of ${amounts}`)
  return { money, things }
}

function findMissing(role: Role, money: Map<Money, number>, things: Map<number, number>) {
  for (const [kind, amount] of money) if (countMoney(role, kind) < amount) return `${moneyNames[kind]}不足`
  for (const [templateId, count] of things) {
    if (role.inventory.count(templateId) < count) return `${findItemRow(templateId)?.name}不足`
  }
}

function isThing([templateId]: Gift) {
  return templateId !== items.experience && findMoneyThing(templateId) === undefined
}

function tellGain(player: Playing, [templateId, count, level = 0, quality]: Gift) {
  const money = findMoneyThing(templateId)
  if (money) changeMoney(player, money, count)
  else if (templateId === items.experience) gainExperience(player, count)
  else {
    player.send(ProtocolCodes.ITEM_GET_MSG, out => {
      out.writeInt(templateId)
      out.writeInt(count)
      out.writeByte(quality ?? findItemRow(templateId)!.quality)
      out.writeByte(level)
    })
  }
}
