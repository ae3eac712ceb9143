import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { QVImageView } from '../widgets/QVImageView'
import type { TouchPhase } from '../widgets/TouchPhase'

/** A finger that slides farther turns the page. */
const SWIPE = 50

/**
 * Calls back with 1 when a finger has slid to the left, towards the next page, and with -1 for the one before. Where
 * it is lifted does not matter, unless the swipe has to end on the area.
 */
export function onSwipe(
  area: QVImageView,
  turn: (way: number) => unknown,
  target: unknown,
  endsInside = false,
) {
  let from = 0
  const start = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    from = x
  }
  const end = (_area: Node, _phase: TouchPhase, { x }: Readonly<Point>) => {
    if (Math.abs(from - x) > SWIPE) turn.call(target, Math.sign(from - x))
  }
  area.addListener(target, endsInside ? end : null, start, endsInside ? null : end, null, false)
}
