import { gameData } from '../../../core/roots'
import type { Reminder } from '../../../data/ReminderType'
import type { BagTally } from './BagTally'

/** New values for reminder counters. Counters that are not named keep their value. */
export type ReminderCounts = { readonly [Name in Reminder]?: boolean | number }

/** Calculates reminder counters: what the player can claim, upgrade or enter now. `undefined` changes no counter. */
export type ReminderCheck = (bag: BagTally) => ReminderCounts | undefined

/** Whether the player has reached this level. */
export function hasLevel(level: number) {
  return (gameData.selfPlayerInfo?.level ?? 0) >= level
}
