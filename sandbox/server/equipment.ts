import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { clientTables } from './clientTables'
import { perOwner } from './perOwner'
import type { Role } from './Role'

const { equipList, WEAPON } = CategoryType
const { bagType_equip: WORN, bagType_bagEquip: UNWORN } = CommonStaticType

/** The categories of a character's equipment besides the weapon. */
export const ARMOUR_CATEGORIES: readonly number[] = equipList.filter(category => category !== WEAPON)

const MAX_EQUIPMENT_TIER = 3
const LEVELS_PER_EQUIPMENT_TIER = 20

/** The tier of ordinary equipment for a level, from 1 to 3. */
export function equipmentTierAt(level: number) {
  return Math.min(MAX_EQUIPMENT_TIER, 1 + Math.floor(level / LEVELS_PER_EQUIPMENT_TIER))
}

/** Removes all equipment of a role, and lets it wear these pieces. */
export function replaceEquipment({ inventory }: Role, templateIds: readonly number[]) {
  for (const piece of [...inventory.listBag(WORN), ...inventory.listBag(UNWORN)]) inventory.remove(piece, 1)
  inventory.add(templateIds.map(id => [id, 1]))
  for (const piece of inventory.listBag(UNWORN)) inventory.move(piece, WORN)
}

/** A role's upgrades that are not stored with a single piece of equipment. */
class Equipment {
  /** Experience of the gems, by equipment category and gem type. */
  readonly gemExp = new Map<number, Map<number, number>>()
  /** The level of the weapon soul. */
  soulLevel = 0
  furnaceExp = 0
  /** The level of each god weapon. The one in use is part of the character's styles. */
  readonly godWeapons = new Map<number, number>()

  get furnaceLevel() {
    const levels = [...clientTables.rongluTemplateList.list.values()]
    return levels.findLast(({ totalExp }) => totalExp <= this.furnaceExp)?.level ?? 0
  }

  getGemExp(categoryId: number, gemType: number) {
    return this.gemExp.get(categoryId)?.get(gemType) ?? 0
  }

  addGemExp(categoryId: number, gemType: number, exp: number) {
    const expByGemType = this.gemExp.get(categoryId) ?? new Map<number, number>()
    expByGemType.set(gemType, this.getGemExp(categoryId, gemType) + exp)
    this.gemExp.set(categoryId, expByGemType)
  }
}

export const equipmentOf = perOwner((_role: Role) => new Equipment())
