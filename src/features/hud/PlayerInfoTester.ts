import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { ItemInfo } from '../player/ItemInfo'

class CounterFields {
  constructor() {
    for (const name of Object.keys(ReminderType)) Object.assign(this, { [name]: 0 })
  }
}
const Counters = CounterFields as new () => Record<Reminder, number>

/** Counts what waits for the player, for the red dots. */
export class PlayerInfoTester extends Counters {
  /** Advance equipment in the bag, by category. */
  readonly advanceEquipList = new Map<number, readonly ItemInfo[]>()
}
