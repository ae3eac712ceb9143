import { facade } from '../../../core/roots'
import { areNear, type Point } from '../../../engine/geometry'
import { MAX_TIP_MOVE } from '../../../ui/common/BaseGridCell'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'

/** Shows a tip for as long as the player holds a button. `show` receives the middle of the button. */
export function holdForTip(owner: QVNode, button: QVImageView, show: (pos: Point) => unknown) {
  /** Where the finger has touched the button; null while no tip is shown. */
  let touchStart: Readonly<Point> | null = null

  const showTip = (_button: unknown, _phase: TouchPhase, point: Readonly<Point>) => {
    touchStart = point
    show(button.toScene({ x: button.width / 2, y: button.height / 2 }))
  }
  const hideTip = () => {
    if (touchStart) facade.tipsManager.hideFlashTip()
    touchStart = null
  }
  const followFinger = (_button: unknown, _phase: TouchPhase, point: Readonly<Point>) => {
    if (touchStart && !areNear(touchStart, point, MAX_TIP_MOVE)) hideTip()
  }

  button.addListener(owner, null, showTip, hideTip, followFinger)
  owner.own({ dispose: hideTip })
}
