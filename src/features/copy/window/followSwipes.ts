import type { Point } from '../../../engine/geometry'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'

/** A finger that moves farther turns the page. */
const SWIPE = 50

/** Turns pages with a sweep over "clickLayer", whose buttons go on working. */
export function followSwipes(view: QVNode, turn: (by: 1 | -1) => unknown) {
  let from: Readonly<Point> | null = null
  const down = (_: unknown, _phase: TouchPhase, point: Readonly<Point>) => {
    from = point
  }
  const up = (_: unknown, _phase: TouchPhase, point: Readonly<Point>) => {
    const way = from ? from.x - point.x : 0
    from = null
    if (Math.abs(way) > SWIPE) turn(way > 0 ? 1 : -1)
  }
  view.find('clickLayer', QVImageView).addListener(view, null, down, up, null, false)
}
