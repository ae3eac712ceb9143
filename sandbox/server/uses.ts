import type { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import type { HeldItem } from './Inventory'
import type { Playing } from './Player'

/** Somebody uses so many of a stack that he has. */
export interface Use {
  player: Playing
  item: HeldItem
  row: ItemTemplateInfo
  count: number
  /** Takes them from his bag, or as many as were of use, and tells him. Who refuses does not call it. */
  spend(count?: number): void
}
