import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { Belongings } from '../widgets/Belongings'
import type { QVNode } from '../widgets/QVNode'

const AT_REST = 130

export interface Request {
  /**
   * What becomes of what, in a word or two: "soil", "look 2003". Until it is answered, no window asks for it again, nor
   * for anything else of that name.
   */
  what: string
  /** Whatever waits for the answer begins here: what is held back has none of its own. */
  send(): unknown
  /** It is pale until then. */
  button?: Node | string | null
  /** Once it is granted or refused, or the line is gone. */
  onEnd?(): unknown
}

/**
 * Sends a request, unless the same is still on its way: five presses on a slow line buy once, also those in a window
 * that was opened anew. It is over when the server has answered it, however late, or with a new connection. Says whether
 * it was sent.
 */
export function sendOnce(owner: QVNode, request: Request) {
  if (owner.isDisposed || isHeldBack(owner, request)) return false
  const { what, send, onEnd } = request
  const button = findButton(owner, request)
  if (button) button.opacity = AT_REST
  const wait = owner.own(new Belongings(owner))
  let isWatched = true
  wait.own({
    dispose() {
      isWatched = false
      if (button) button.opacity = 255
    },
  })
  const end = () => {
    if (!isWatched) return
    owner.drop(wait)
    onEnd?.call(owner)
  }
  send.call(owner)
  facade.messageManager.requests.add(what, end)
  return true
}

/** Whether it is on its way. The player is told so, unless he sees it by the pale button under his finger. */
export function isHeldBack(owner: QVNode, request: Pick<Request, 'what' | 'button'>) {
  if (!facade.messageManager.requests.isOpen(request.what)) return false
  if (findButton(owner, request)?.opacity !== AT_REST) facade.tipsManager.quickTip.show('请稍候')
  return true
}

function findButton(owner: QVNode, { button }: Pick<Request, 'button'>) {
  return typeof button === 'string' ? owner.find(button) : button
}
