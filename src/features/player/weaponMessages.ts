import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { bool, i8, i16, i32, list, num64, struct } from '../../net/wire'
import { godWeapons, stoneCategories } from './PlayerRecords'

/** So many of a stack in the bags. */
const countedItems = list(i16, struct({ id: num64, count: i16 }))

/** The worn piece; nothing helps it along any more, so the other two are 0. */
export const strengthenRequest = message(ProtocolCodes.ITEM_STRENGTH, {
  itemId: num64,
  stoneId: num64,
  perfectId: num64,
})
export const strengthenReply = message(ProtocolCodes.ITEM_STRENGTH, { isDone: bool, itemId: num64 })

/** The materials are used up for the gem of a place. */
export const feedStoneRequest = message(ProtocolCodes.WEAPON_STONE_UP, {
  categoryId: i8,
  stoneType: i8,
  materials: countedItems,
})
export const stonesReply = message(ProtocolCodes.WEAPON_STONE_INFO, { categories: stoneCategories })

export const raiseSoulRequest = message(ProtocolCodes.WEAPON_SOUL_UP, { levels: i8 })
export const soulReply = message(ProtocolCodes.WEAPON_SOUL_INFO, { level: i16 })

/** 0 puts the one in use away. */
export const useGodWeaponRequest = message(ProtocolCodes.WEAPON_GOD_USE, { type: i8 })
export const raiseGodWeaponRequest = message(ProtocolCodes.WEAPON_GOD_UP, { type: i8 })
export const godWeaponsReply = message(ProtocolCodes.WEAPON_GOD_INFO, { weapons: godWeapons })
export const godWeaponWonReply = message(ProtocolCodes.WEAPON_GOD_LIVE, { type: i8 })

export const smeltRequest = message(ProtocolCodes.WEAPON_POT_UPDATE, { pieces: countedItems })
export const furnaceReply = message(ProtocolCodes.WEAPON_POT_UPDATE, { exp: i32, level: i16 })

/** One of the material's rolled properties takes the place of the worn piece's in that slot. */
export const washRequest = message(ProtocolCodes.ITEM_XILIAN, { materialId: num64, slot: i8 })
/** Which slot of the material it was. */
export const washReply = message(ProtocolCodes.ITEM_XILIAN, { slot: i8 })
/** He keeps the new property, or has the old one back for so many diamonds. */
export const WashChoice = { keep: 1, restore: 2 } as const
export const RESTORE_PRICE = 10
export const washChoice = message(ProtocolCodes.ITEM_XILIAN_CHOOSE, { choice: i8 })
