import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { QVNode } from '../widgets/QVNode'

const PENDING_OPACITY = 130
const OPAQUE = 255
/** How long a button that ignores double taps stays translucent after the answer. */
const READING_FRAMES = 24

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
  /**
   * Keeps the button translucent for a moment after the answer, and sends no other request for it, so that the player
   * sees the result first. For buttons whose second press would pay, or undo the first one. If the second press would
   * open a window, call `disableBriefly` in `onEnd` instead.
   */
  ignoresDoubleTap?: boolean
  /** Called after the server has accepted or refused the request, or the connection was lost. */
  onEnd?(): unknown
}

/**
 * Sends a request, unless the same request is still unanswered: on a slow connection several presses buy only once,
 * even if the window was closed and opened again. Returns whether the request was sent.
 */
export function sendOnce(owner: QVNode, request: Request) {
  if (owner.isDisposed || warnIfPending(owner, request)) return false
  const { requestId, send, ignoresDoubleTap, onEnd } = request
  // The button stays translucent until the server has answered or the owner closes.
  const pendingButton = owner.own(new TranslucentButton(findButton(owner, request)))
  const finish = () => {
    if (pendingButton.isDisposed) return
    const releaseButton = () => owner.drop(pendingButton)
    if (ignoresDoubleTap) owner.afterFrames(READING_FRAMES, releaseButton)
    else releaseButton()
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
 * Returns whether the player has to wait before he can send the request. If so, a message tells him, unless he already
 * sees it by the translucent button.
 */
export function warnIfPending(owner: QVNode, request: Pick<Request, 'requestId' | 'button'>) {
  const isTranslucent = findButton(owner, request)?.opacity === PENDING_OPACITY
  if (isTranslucent) return true
  const isPending = facade.messageManager.requests.isPending(request.requestId)
  if (isPending) facade.tipsManager.quickTip.show('请稍候')
  return isPending
}

function findButton(owner: QVNode, { button }: Pick<Request, 'button'>) {
  return typeof button === 'string' ? owner.find(button) : button
}
