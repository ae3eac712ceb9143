import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import { Belongings } from '../widgets/Belongings'
import type { QVNode } from '../widgets/QVNode'

/** Eight seconds. An answer that takes longer is not coming. */
const PATIENCE = 480
const AT_REST = 130

/** What each widget waits for, by the codes of the answers. */
const awaited = new WeakMap<QVNode, Set<number>>()

/**
 * Sends a request, unless its answer is still on its way: five presses on a slow line buy once. The button is pale
 * until the answer's code comes, the server has kept silent for some seconds, or there is a new connection: then
 * `onEnd` is called.
 */
export function sendOnce(
  owner: QVNode,
  answer: number,
  send: () => unknown,
  button: Node | string | null = null,
  onEnd?: () => unknown,
) {
  const codes = awaited.get(owner) ?? new Set()
  if (codes.has(answer) || owner.isDisposed) return
  awaited.set(owner, codes.add(answer))
  const resting = typeof button === 'string' ? owner.find(button) : button
  if (resting) resting.opacity = AT_REST

  const wait = owner.own(new Belongings(owner))
  const goOn = () => {
    owner.drop(wait)
    onEnd?.call(owner)
  }
  wait.own({
    dispose: () => {
      codes.delete(answer)
      if (resting) resting.opacity = 255
    },
  })
  wait.own({ dispose: facade.messageManager.afterNext(answer, goOn) })
  wait.follow(facade.dispatcher, EventNames.global_reconnect, goOn)
  wait.afterFrames(PATIENCE, goOn)
  send()
}
