import { facade } from '../../../core/roots'
import type { Point } from '../../../engine/geometry'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'

/** The tip is hidden when the finger moves farther than this. */
const MAX_FINGER_MOVE = 15

/** Shows a tip for as long as the player holds a button. */
export function holdForTip(owner: QVNode, button: QVImageView, show: (pos: Point) => unknown) {
  let down: Readonly<Point> | null = null
  const hide = () => {
    if (down) facade.tipsManager.hideFlashTip()
    down = null
  }
  const begin = (_: unknown, _phase: TouchPhase, point: Readonly<Point>) => {
    down = point
    show(button.toScene({ x: button.width / 2, y: button.height / 2 }))
  }
  const move = (_: unknown, _phase: TouchPhase, { x, y }: Readonly<Point>) => {
    if (down && Math.max(Math.abs(x - down.x), Math.abs(y - down.y)) > MAX_FINGER_MOVE) hide()
  }
  button.addListener(owner, null, begin, hide, move)
  owner.own({ dispose: hide })
}
