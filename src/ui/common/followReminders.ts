import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { QVNode } from '../widgets/QVNode'

/**
 * Calls back with true while one of the reminders is above 0. This happens once immediately, and again whenever one of
 * them changes.
 */
export function followReminders(
  owner: QVNode,
  reminders: readonly Reminder[],
  show: (isWaiting: boolean) => unknown,
) {
  const update = (changedReminder = 0) => {
    const isAffected = reminders.some(reminder => ReminderType[reminder] === changedReminder)
    if (changedReminder > 0 && !isAffected) return
    show(reminders.some(reminder => (facade.playerInfoTester?.[reminder] ?? 0) > 0))
  }
  update()
  return owner.follow(facade.dispatcher, EventNames.common_popData, update)
}
