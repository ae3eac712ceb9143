import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { bool, i8, i16, i32, list, num64, struct } from '../../net/wire'
import { godWeapons, stoneCategories } from './PlayerRecords'

/** Stacks in the bags, and how many items to take of each. */
const countedItems = list(i16, struct({ id: num64, count: i16 }))

/** `itemId` is the worn piece. `stoneId` and `perfectId` are no longer used and always 0. */
export const strengthenRequest = message(ProtocolCodes.ITEM_STRENGTH, {
  itemId: num64,
  stoneId: num64,
  perfectId: num64,
})
export const strengthenReply = message(ProtocolCodes.ITEM_STRENGTH, { isDone: bool, itemId: num64 })

/** The materials are used up as experience for one gem. */
export const upgradeGemRequest = message(ProtocolCodes.WEAPON_STONE_UP, {
  categoryId: i8,
  stoneType: i8,
  materials: countedItems,
})
export const gemsReply = message(ProtocolCodes.WEAPON_STONE_INFO, { categories: stoneCategories })

export const upgradeWeaponSoulRequest = message(ProtocolCodes.WEAPON_SOUL_UP, { levels: i8 })
export const weaponSoulReply = message(ProtocolCodes.WEAPON_SOUL_INFO, { level: i16 })

/** Type 0 puts the current god weapon away. */
export const useGodWeaponRequest = message(ProtocolCodes.WEAPON_GOD_USE, { type: i8 })
export const upgradeGodWeaponRequest = message(ProtocolCodes.WEAPON_GOD_UP, { type: i8 })
export const godWeaponsReply = message(ProtocolCodes.WEAPON_GOD_INFO, { weapons: godWeapons })
export const godWeaponUnlockedReply = message(ProtocolCodes.WEAPON_GOD_LIVE, { type: i8 })

export const smeltRequest = message(ProtocolCodes.WEAPON_POT_UPDATE, { pieces: countedItems })
export const furnaceReply = message(ProtocolCodes.WEAPON_POT_UPDATE, { exp: i32, level: i16 })

/** A random property of the material replaces the one in this slot of the worn piece. */
export const rerollRequest = message(ProtocolCodes.ITEM_XILIAN, { materialId: num64, slot: i8 })
/** The slot of the material from which the new property comes. */
export const rerollReply = message(ProtocolCodes.ITEM_XILIAN, { slot: i8 })
/** After a re-roll the player keeps the new property, or pays to have the old one back. */
export const RerollChoice = { keep: 1, restore: 2 } as const
/** In diamonds. */
export const RESTORE_PROPERTY_PRICE = 10
export const rerollChoiceRequest = message(ProtocolCodes.ITEM_XILIAN_CHOOSE, { choice: i8 })
