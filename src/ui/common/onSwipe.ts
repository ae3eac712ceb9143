import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { QVImageView } from '../widgets/QVImageView'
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
  target: unknown,
  { endsInside = false } = {},
) {
  let startX = 0
  const start = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    startX = x
  }
  const end = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    if (Math.abs(startX - x) > MIN_SWIPE_DISTANCE) turn.call(target, Math.sign(startX - x))
  }
  area.addListener(target, endsInside ? end : null, start, endsInside ? null : end, null, false)
}
