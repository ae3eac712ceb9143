import type { QVNode } from '../widgets/QVNode'
import { type Request, sendOnce } from './sendOnce'

/** Asks for the way into a copy. One at a time, whatever window leads there. */
export function enterOnce(
  owner: QVNode,
  send: () => unknown,
  button: Request['button'],
  onEnd?: () => unknown,
) {
  return sendOnce(owner, { what: 'enter', send, button, onEnd })
}
