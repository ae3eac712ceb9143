import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { items } from '../../content/ids'
import type { Player } from '../Player'

/** The slots of the money that the client knows by type. */
const SLOT_BY_TYPE: Readonly<Record<number, number>> = { 1: 0, 2: 1, 3: 2, 6: 5, 9: 3 }

/** Things that are money as soon as somebody has them, by the type of that money. */
const MONEY_THINGS: Readonly<Record<number, number>> = {
  [items.diamond]: 1,
  [items.boundDiamond]: 2,
  [items.copper]: 3,
  [items.honour]: 6,
}

export function moneyTypeOf(templateId: number): number | undefined {
  return MONEY_THINGS[templateId]
}

/** Gives, or takes a negative amount. Answers whether there was enough. */
export function changeMoney(player: Player, type: number, amount: number) {
  const { role } = player
  const slot = SLOT_BY_TYPE[type]
  if (!role || slot === undefined) return false
  const { money } = role.self
  const left = money.amounts[slot]! + amount
  if (left < 0) return false
  money.amounts[slot] = left
  player.send(ProtocolCodes.MONEY_UPDATE, out => money.writeTo(out))
  return true
}
