import { gameData } from '../../../core/roots'
import type { Reminder } from '../../../data/ReminderType'
import type { BagTally } from './BagTally'

/** What each counter shall be. Those that are not named stay as they are. */
export type Counts = { readonly [Name in Reminder]?: boolean | number }

/** Looks whether something waits for the player. It answers nothing where that is not to be decided now. */
export type Check = (bag: BagTally) => Counts | undefined

/** The player is old enough for a feature. */
export function hasLevel(level: number) {
  return (gameData.selfPlayerInfo?.level ?? 0) >= level
}
