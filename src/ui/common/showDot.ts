import type { Reminder } from '../../data/ReminderType'
import type { QVNode } from '../widgets/QVNode'
import { followReminders } from './followReminders'
import { RedDot } from './RedDot'

/** How far inside the corner it sits. */
const INSET = 8

/** A red dot at the upper right corner of a button, for as long as one of those counters is above 0. */
export function showDot(owner: QVNode, name: string, ...reminders: readonly Reminder[]) {
  const button = owner.find(name)
  const dot = new RedDot(button, button.width - INSET, button.height - INSET)
  owner.own({ dispose: () => dot.show(false) })
  followReminders(owner, reminders, isWaiting => dot.show(isWaiting))
}
