import { clientTables } from './clientTables'
import { keep } from './keep'
import type { Role } from './Role'

/** The work of a role on its equipment, besides what is kept with each piece. */
class Equipment {
  /** The experience of each gem, by the place that it serves and by its type. */
  readonly stones = new Map<number, Map<number, number>>()
  soulLevel = 0
  furnaceExp = 0
  /** The levels of the god weapons. The one in use is seen in the figure's styles. */
  readonly godWeapons = new Map<number, number>()

  get furnaceLevel() {
    const levels = [...clientTables.rongluTemplateList.list.values()]
    return levels.findLast(({ totalExp }) => totalExp <= this.furnaceExp)?.level ?? 0
  }

  getStoneExp(categoryId: number, stoneType: number) {
    return this.stones.get(categoryId)?.get(stoneType) ?? 0
  }

  addStoneExp(categoryId: number, stoneType: number, exp: number) {
    const stones = this.stones.get(categoryId) ?? new Map<number, number>()
    this.stones.set(categoryId, stones.set(stoneType, this.getStoneExp(categoryId, stoneType) + exp))
  }
}

export const equipmentOf = keep((_role: Role) => new Equipment())
