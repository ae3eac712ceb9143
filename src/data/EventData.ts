/**
 * The data type of each event, by event name. Events that are not listed have no data. Each feature adds its own events
 * in its `events.ts`:
 *
 * declare module '../../data/EventData' { interface EventData { common_mailDelete: number } }
 */
export interface EventData {
  /** The server's current hour, counted from 1970 in its time zone. */
  global_hourUpdate: number
  /** The `ReminderType` of the counter that has changed; 0 for all. */
  common_popData: number
  /** The index of the tab that the open window should show. */
  common_changeTabIndex: number
  /** The number of the chosen list entry, from 1 on; 0 if the player touched beside the list. */
  global_comboBox: number
}
