import type { Point } from '../../../engine/geometry'
import { showEffect } from '../../../ui/common/showEffect'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { walkToNpc } from '../triggers/walkToNpc'

/** The NPC who gives the player his first mount. */
const BEAST_MASTER = 100117
const DARKNESS = 180
/** How far the player must swipe upwards. */
const MIN_SWIPE = 50

const FINGER_EFFECT = 14
const FINGER_BOTTOM = -48
const FINGER_TOP = 42
/** In points per frame. */
const FINGER_SPEED = 65 / 60

/** The riding lesson: the player learns to mount with an upward swipe. Nothing else closes the lesson. */
export class GuideRiderView extends QVPanel {
  private touchStartY: number | null = null

  constructor(private readonly controller: ScenePanelController) {
    super('guideRiderView.ExportJson', { closesWithSession: true })
    darkenAround(this, DARKNESS).addListener(this, null, this.downHandler, this.upHandler)
    this.showPicture('arrow', 'outPic/guideRiderArrow.png')
    const finger = showEffect(this, this, FINGER_EFFECT, { y: FINGER_BOTTOM, scale: 1 })
    let y = FINGER_BOTTOM
    this.eachFrame(() => {
      y = y + FINGER_SPEED >= FINGER_TOP ? FINGER_BOTTOM : y + FINGER_SPEED
      finger?.move(0, y)
    })
  }

  private downHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    this.touchStartY = y
  }

  /** The player's character mounts and rides to the beast master. */
  private upHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    if (this.touchStartY === null || y - this.touchStartY <= MIN_SWIPE) return
    const { sceneModule } = this.controller
    this.controller.hideGuideRiderPanel()
    sceneModule.walkTester.doRider(true, true)
    walkToNpc(BEAST_MASTER)
  }
}
