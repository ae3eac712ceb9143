import type { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import type { HeldItem } from './Inventory'
import type { ActivePlayer } from './Player'

/** A player uses some items of a stack. */
export interface ItemUse {
  player: ActivePlayer
  item: HeldItem
  row: ItemTemplateInfo
  count: number
  /** Removes the used items from the bag, all of them unless a count is given. Not called if the use is refused. */
  spend(count?: number): void
}
