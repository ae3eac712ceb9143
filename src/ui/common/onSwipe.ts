import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { QVImageView } from '../widgets/QVImageView'
import type { QVNode } from '../widgets/QVNode'
import type { TouchPhase } from '../widgets/TouchPhase'

/** Shorter movements do not turn the page. */
const MIN_SWIPE_DISTANCE = 50

/**
 * Calls back after a swipe: with 1 for a swipe to the left, towards the next page, and with -1 for the previous page.
 * The finger may be lifted anywhere, unless `endsInside` requires the swipe to end on the area.
 */
export function onSwipe(
  area: QVImageView,
  turn: (way: number) => unknown,
  owner: QVNode,
  { endsInside = false } = {},
) {
  let startX = 0
  const start = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    startX = x
  }
  const end = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    const isSwipe = Math.abs(startX - x) > MIN_SWIPE_DISTANCE
    // When the owner closes during a swipe, the touch ends as well.
    if (isSwipe && !owner.isDisposed) turn.call(owner, Math.sign(startX - x))
  }
  area.addListener(owner, endsInside ? end : null, start, endsInside ? null : end, null, false)
}
