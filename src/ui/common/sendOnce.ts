import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { QVNode } from '../widgets/QVNode'

const PENDING_OPACITY = 130
const OPAQUE = 255

export interface Request {
  /**
   * Identifies the request in a word or two, such as "soil" or "look 2003". While it is unanswered, no other request of
   * the same name is sent, from whatever window.
   */
  requestId: string
  /** Sends the message. Not called if the same request is still unanswered. */
  send(): unknown
  /** This button is translucent until the answer arrives. */
  button?: Node | string | null
  /** Called after the server has accepted or refused the request, or the connection was lost. */
  onEnd?(): unknown
}

/**
 * Sends a request, unless the same request is still unanswered: on a slow connection several presses buy only once,
 * even if the window was closed and opened again. Returns whether the request was sent.
 */
export function sendOnce(owner: QVNode, request: Request) {
  if (owner.isDisposed || warnIfPending(owner, request)) return false
  const { requestId, send, onEnd } = request
  // The button stays translucent until the server has answered or the owner closes.
  const pendingButton = owner.own(new TranslucentButton(findButton(owner, request)))
  const finish = () => {
    if (pendingButton.isDisposed) return
    owner.drop(pendingButton)
    onEnd?.call(owner)
  }
  send.call(owner)
  facade.messageManager.requests.add(requestId, finish)
  return true
}

/** Makes a button translucent until it is disposed. */
class TranslucentButton {
  isDisposed = false

  constructor(private readonly button: Node | null | undefined) {
    if (button) button.opacity = PENDING_OPACITY
  }

  dispose() {
    this.isDisposed = true
    if (this.button) this.button.opacity = OPAQUE
  }
}

/**
 * Returns whether the request is still unanswered. If so, a message tells the player, unless he already sees it by the
 * translucent button.
 */
export function warnIfPending(owner: QVNode, request: Pick<Request, 'requestId' | 'button'>) {
  if (!facade.messageManager.requests.isPending(request.requestId)) return false
  if (findButton(owner, request)?.opacity !== PENDING_OPACITY) facade.tipsManager.quickTip.show('请稍候')
  return true
}

function findButton(owner: QVNode, { button }: Pick<Request, 'button'>) {
  return typeof button === 'string' ? owner.find(button) : button
}
