import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { companionEquipId, equipId, fashions, GemKind, gemId, items, titleId } from '../content/ids'
import { HOUR } from './Clock'
import { clientTables } from './clientTables'
import { ARMOUR_CATEGORIES, equipmentOf, replaceEquipment } from './equipment'
import type { Role } from './Role'
import { wardrobeOf } from './wardrobe'

const { bagType_equip: WORN, style_ShenBin, style_fashion_cloth } = CommonStaticType
/** Id of the first card in the atlas. */
const FIRST_CARD_ID = CommonStaticType.style_shenJiang * 10
const SADDLE = companionEquipId('mount', 1)
const REINS = companionEquipId('mount', 2)

/** Equips 云中鹤 and 听雪楼主 like players of their levels, and fills the bags of 云中鹤. */
export function giveBelongings(veteran: Role, youngerVeteran: Role) {
  replaceEquipment(veteran, [items.jadeSword, ...ARMOUR_CATEGORIES.map(category => equipId(category, 2))])
  const mixedTiers = ARMOUR_CATEGORIES.map(category => equipId(category, category % 2 ? 1 : 2))
  replaceEquipment(youngerVeteran, [items.phoenixFan, ...mixedTiers])
  strengthen(veteran, { strengthening: 18, gemExp: 600, soulLevel: 65, furnaceExp: 14_000 })
  strengthen(youngerVeteran, { strengthening: 12, gemExp: 200, soulLevel: 40, furnaceExp: 5_000 })
  // One star short of unlocking the second god weapon.
  equipmentOf(veteran).godWeapons.set(1, 4)
  veteran.self.styles[style_ShenBin] = 1
  const starsByCard = wardrobeOf(veteran)
  starsByCard.set(FIRST_CARD_ID, 2).set(FIRST_CARD_ID + 1, 1)
  dress(veteran, fashions.jadeRobe, { [fashions.jadeRobe]: 2, [fashions.deer]: 3, [fashions.crane]: 1 })
  dress(youngerVeteran, fashions.crimsonDress, { [fashions.crimsonDress]: 1, [fashions.sparrow]: 1 })
  fillBags(veteran)
  veteran.titles.set(titleId('melee'), veteran.world.clock.seconds + HOUR / 2)
  veteran.titles.set(titleId('explorer'), 0)
}

interface EquipmentProgress {
  /** Strengthening level of the best pieces. The others are up to three levels lower. */
  strengthening: number
  gemExp: number
  soulLevel: number
  furnaceExp: number
}

function strengthen(role: Role, { strengthening, gemExp, soulLevel, furnaceExp }: EquipmentProgress) {
  const equipment = equipmentOf(role)
  Object.assign(equipment, { soulLevel, furnaceExp })
  role.inventory.listBag(WORN).forEach((item, i) => {
    item.qhLevel = strengthening - (i % 4)
  })
  for (const categoryId of CategoryType.equipList) {
    const row = clientTables.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)
    for (const [gemType, openLevel] of row?.baoshiList ?? []) {
      // The first slots have the best gems.
      const exp = Math.round(gemExp / categoryId)
      if (role.self.level >= openLevel) equipment.addGemExp(categoryId, gemType, exp)
    }
  }
}

/** Puts on one outfit and gives stars to several. */
function dress(role: Role, worn: number, starsById: Readonly<Record<number, number>>) {
  for (const [id, star] of Object.entries(starsById)) wardrobeOf(role).set(Number(id), star)
  role.self.styles[style_fashion_cloth] = worn
}

/** Better, equal and worse pieces, some for the other career, some for mounts, and materials. */
function fillBags({ inventory }: Role) {
  inventory.add([
    [items.flameSword, 1],
    [items.phoenixFan, 1],
    [items.jadeSword, 1],
    ...ARMOUR_CATEGORIES.flatMap((category, i) => [
      [equipId(category, 2), 1],
      [equipId(category, i < 2 ? 3 : 1), 1],
    ]),
    // A piece for a mount stores its stars as quality and its grade as level.
    [SADDLE, 1, 0, 5],
    [SADDLE, 1, 2, 5],
    [SADDLE, 1, 1, 8],
    [REINS, 1, 1, 5],
    [items.strengthStone, 600],
    [items.fashionTrim, 60],
    [items.skinStone, 30],
    [items.healingPotion, 20],
    [items.titleScroll, 1],
  ])
  for (const kind of Object.values(GemKind)) {
    inventory.add([1, 2, 3].map(level => [gemId(kind, level), 12 / level]))
  }
}
