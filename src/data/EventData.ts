/**
 * What each event carries, by its name; one that is not named carries nothing. Each feature adds its own in its
 * `events.ts`:
 *
 *     declare module '../../data/EventData' {
 *       interface EventData {
 *         common_mailDelete: number
 *       }
 *     }
 */
export interface EventData {
  /** Hours since midnight of the day on which the clock was set. */
  global_hourUpdate: number
  /** The `ReminderType` of the counter that has changed; 0 for all. */
  common_popData: number
  /** The page to which the open window turns, from 0 on. */
  common_changeTabIndex: number
  /** The line that was chosen from 1 on, 0 for a touch beside the list. */
  global_comboBox: number
}
