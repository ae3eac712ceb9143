import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { items } from '../content/ids'
import { gainExperience } from './growth'
import { Gain, type Gift, type Inventory } from './Inventory'
import { sendMail } from './mails'
import { changeMoney, countMoney, findMoneyOfItem, type Money, moneyNames } from './money'
import type { ActivePlayer } from './Player'
import type { Role } from './Role'
import { findItemRow } from './rows'

/**
 * Money by its name, and items. Items that stand for money count as money, so a table row's list can be used as it is:
 * `{ copper: 500, things: row.needItems }`.
 */
export type Price = Partial<Record<Money, number>> & { things?: readonly Gift[] }

const { bagType_common: COMMON, bagType_bagEquip: EQUIPMENT, bagType_material: MATERIALS } = CommonStaticType
/** The names of the bags in the bag window. */
const bagNames: Readonly<Record<number, string>> = {
  [COMMON]: '物品',
  [EQUIPMENT]: '装备',
  [MATERIALS]: '材料',
}

/** Gives everything, or nothing if there is no room. Money and experience need none. */
export function give(player: ActivePlayer, gifts: readonly Gift[]) {
  return trade(player, {}, gifts)
}

/** Takes the whole price or nothing. The player is told what is missing. */
export function pay(player: ActivePlayer, price: Price) {
  return trade(player, price, [])
}

/**
 * Takes the price and gives the goods, or does neither and tells the player why. The client is told of the price first.
 */
export function trade(player: ActivePlayer, price: Price, gifts: readonly Gift[], gain: number = Gain.flies) {
  const { role } = player
  const { money, things } = sumPrice(price)
  const refusal = findMissing(role, money, things) ?? findRoomRefusal(role.inventory, gifts)
  if (refusal) {
    player.tip(refusal)
    return false
  }
  for (const [kind, amount] of money) changeMoney(player, kind, -amount)
  for (const [templateId, count] of things) role.inventory.removeByTemplate(templateId, count)
  role.inventory.add(gifts.filter(needsRoom), gain)
  sendItems(player)
  for (const gift of gifts) {
    if (needsRoom(gift)) sendGainMessage(player, gift)
    else giveMoneyOrExperience(player, gift)
  }
  return true
}

/** Sends a mail if the player is offline or has no room. */
export function deliver(
  role: Role,
  gifts: readonly Gift[],
  mail: { title: string; text: string },
  gain: number = Gain.flies,
) {
  const player = role.world.findPlayer(role.id)
  if (player && hasRoomFor(role.inventory, gifts)) trade(player, {}, gifts, gain)
  else sendMail(role, { ...mail, gifts })
}

/** Adds up gifts of the same kind. */
export function sumUp(gains: readonly Gift[]): Gift[] {
  const giftById = new Map<number, Gift>()
  for (const [id, count, ...levelAndQuality] of gains) {
    const countBefore = giftById.get(id)?.[1] ?? 0
    giftById.set(id, [id, countBefore + count, ...levelAndQuality])
  }
  return [...giftById.values()]
}

export function hasRoomFor(inventory: Inventory, gifts: readonly Gift[]) {
  return inventory.hasRoomFor(gifts.filter(needsRoom))
}

/** The text for a player who has no room for the gifts. It names the bag, since the two others may be almost empty. */
export function findRoomRefusal(inventory: Inventory, gifts: readonly Gift[]) {
  const fullBag = inventory.findFullBag(gifts.filter(needsRoom))
  return fullBag && `背包已满，请先清理${bagNames[fullBag]}`
}

/** Sends the items that have changed and that the client has not been sent yet. */
export function sendItems(player: ActivePlayer) {
  const { inventory } = player.role
  if (inventory.hasChanges) {
    player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => inventory.writeChanges(out))
  }
}

/** The total of each kind of money and item. */
function sumPrice({ things: listed = [], ...named }: Price) {
  const money = new Map(Object.entries(named) as [Money, number][])
  const things = new Map<number, number>()
  for (const [templateId, count] of listed) {
    const kind = findMoneyOfItem(templateId)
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

function needsRoom([templateId]: Gift) {
  return templateId !== items.experience && findMoneyOfItem(templateId) === undefined
}

function giveMoneyOrExperience(player: ActivePlayer, [templateId, count]: Gift) {
  const money = findMoneyOfItem(templateId)
  if (money) changeMoney(player, money, count)
  else gainExperience(player, count)
}

/** The chat shows what a player has received. */
function sendGainMessage(player: ActivePlayer, [templateId, count, level = 0, quality]: Gift) {
  player.send(ProtocolCodes.ITEM_GET_MSG, out => {
    out.writeInt(templateId)
    out.writeInt(count)
    out.writeByte(quality ?? findItemRow(templateId)!.quality)
    out.writeByte(level)
  })
}
