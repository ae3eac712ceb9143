import { gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import type { QVNode } from '../widgets/QVNode'

export interface Question {
  /** It may carry markup. */
  text: string
  yes?: () => unknown
  no?: () => unknown
  /** Which buttons; "确定" and "取消" where nothing else is said. */
  kind?: number
  title?: string
  /** Of `noAlertUtils`: the player may switch the question off for today, which is a yes. */
  key?: string
  /** After so many seconds the first button presses itself; below 0 it is the second. */
  seconds?: number
}

/** Asks the player. The question goes with who asks it, and nobody answers for what is gone. */
export function ask(
  owner: QVNode | null,
  { text, yes, no, kind = AlertKind.okOrCancel, title, key, seconds = 0 }: Question,
) {
  const alert = gameData.getAlert()
  owner?.own(alert)
  alert.show(kind, text, key, seconds, owner ?? alert, yes, no, title)
}
