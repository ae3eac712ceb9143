import { facade } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { type Request, sendOnce } from './sendOnce'

const ENTER_REQUEST = 'enter'

/** Whether a request to enter a copy is still unanswered. */
export const isEntering = () => facade.messageManager.requests.isPending(ENTER_REQUEST)

/**
 * Sends a request to enter a copy. Does nothing while the server has not answered the last one, even if another window
 * has sent it.
 */
export function enterOnce(
  owner: QVNode,
  send: () => unknown,
  button: Request['button'],
  onEnd?: () => unknown,
) {
  return sendOnce(owner, { requestId: ENTER_REQUEST, send, button, onEnd })
}
