import type { Reminder } from '../../data/ReminderType'
import type { QVNode } from '../widgets/QVNode'
import { followReminders } from './followReminders'
import { RedDot } from './RedDot'

/** The distance from the corner to the centre of the dot, inside the button. */
const INSET = 8

/** Keeps a red dot in the upper right corner of a button while one of the reminders is above 0. */
export function showDot(owner: QVNode, name: string, ...reminders: readonly Reminder[]) {
  const button = owner.find(name)
  const dot = new RedDot(button, button.width - INSET, button.height - INSET)
  owner.own({ dispose: () => dot.show(false) })
  followReminders(owner, reminders, isWaiting => dot.show(isWaiting))
}
