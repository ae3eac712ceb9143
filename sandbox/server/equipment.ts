import { clientTables } from './clientTables'
import { perOwner } from './perOwner'
import type { Role } from './Role'

/** A role's upgrades that are not stored with a single piece of equipment. */
class Equipment {
  /** Experience of the gems, by equipment category and gem type. */
  readonly gemExp = new Map<number, Map<number, number>>()
  soulLevel = 0
  furnaceExp = 0
  /** The level of each god weapon. The one in use is part of the character's styles. */
  readonly godWeapons = new Map<number, number>()

  get furnaceLevel() {
    const levels = [...clientTables.rongluTemplateList.list.values()]
    return levels.findLast(({ totalExp }) => totalExp <= this.furnaceExp)?.level ?? 0
  }

  getGemExp(categoryId: number, stoneType: number) {
    return this.gemExp.get(categoryId)?.get(stoneType) ?? 0
  }

  addGemExp(categoryId: number, stoneType: number, exp: number) {
    const stones = this.gemExp.get(categoryId) ?? new Map<number, number>()
    this.gemExp.set(categoryId, stones.set(stoneType, this.getGemExp(categoryId, stoneType) + exp))
  }
}

export const equipmentOf = perOwner((_role: Role) => new Equipment())
