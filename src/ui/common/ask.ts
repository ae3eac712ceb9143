import { gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import type { QVNode } from '../widgets/QVNode'
import { disableBriefly } from './disableBriefly'

export interface Question {
  /** May contain markup; names of players must be quoted with `quoteName`. */
  text: string
  yes?: () => unknown
  no?: () => unknown
  /** One of `AlertKind`, which decides on the buttons. By default they are "确定" and "取消" (ok and cancel). */
  kind?: number
  title?: string
  /**
   * One of the keys in `noAlertUtils`. Lets the player switch the question off for today. Then the answer is always
   * yes.
   */
  noAlertKey?: string
  /**
   * The first button is pressed automatically after so many seconds. A negative number presses the second button
   * instead.
   */
  seconds?: number
  /**
   * The question opens by itself, and a yes has consequences. The first button is disabled for a moment, because the
   * player may be tapping something else there.
   */
  isUnexpected?: boolean
}

const YES_BUTTON = 'btn1__1'

/** Asks the player a question, and returns its alert. When the owner closes, the question closes unanswered. */
export function ask(
  owner: QVNode | null,
  {
    text,
    yes,
    no,
    kind = AlertKind.okOrCancel,
    title,
    noAlertKey,
    seconds = 0,
    isUnexpected = false,
  }: Question,
) {
  const alert = gameData.getAlert()
  owner?.own(alert)
  alert.show(kind, text, noAlertKey, seconds, owner ?? alert, yes, no, title)
  if (isUnexpected) disableBriefly(alert, YES_BUTTON)
  return alert
}
