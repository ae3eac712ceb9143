import { facade } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { type Request, sendOnce } from './sendOnce'

const WAY = 'enter'

/** Whether he has asked for a way, and nobody has answered yet. */
export const isEntering = () => facade.messageManager.requests.isOpen(WAY)

/** Asks for the way into a copy. One at a time, whatever window leads there. */
export function enterOnce(
  owner: QVNode,
  send: () => unknown,
  button: Request['button'],
  onEnd?: () => unknown,
) {
  return sendOnce(owner, { what: WAY, send, button, onEnd })
}
