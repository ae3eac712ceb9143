import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { QVNode } from '../widgets/QVNode'

/**
 * Calls back with whether any of the reminders is above 0. This happens once immediately, and again after each change
 * of one of them.
 */
export function followReminders(
  owner: QVNode,
  reminders: readonly Reminder[],
  show: (isWaiting: boolean) => unknown,
) {
  const update = (changedReminder = 0) => {
    if (dependsOnReminder(reminders, changedReminder)) show(isAnyReminderOn(reminders))
  }
  update()
  return owner.follow(facade.dispatcher, EventNames.common_popData, update)
}

/** Whether a red dot with these reminders must be updated. 0 means that any reminder may have changed. */
export function dependsOnReminder(reminders: readonly Reminder[], changedReminder: number) {
  return changedReminder === 0 || reminders.some(reminder => ReminderType[reminder] === changedReminder)
}

export function isAnyReminderOn(reminders: readonly Reminder[]) {
  return reminders.some(reminder => (facade.playerInfoTester?.[reminder] ?? 0) > 0)
}
