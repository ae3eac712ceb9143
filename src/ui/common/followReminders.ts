import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { QVNode } from '../widgets/QVNode'

/** Tells whether something waits for the player, by the menu's counters: now, and whenever one of them changes. */
export function followReminders(
  owner: QVNode,
  reminders: readonly Reminder[],
  show: (isWaiting: boolean) => unknown,
) {
  const update = (kind = 0) => {
    if (kind > 0 && !reminders.some(reminder => ReminderType[reminder] === kind)) return
    show(reminders.some(reminder => (facade.playerInfoTester?.[reminder] ?? 0) > 0))
  }
  update()
  return owner.follow(facade.dispatcher, EventNames.common_popData, update)
}
