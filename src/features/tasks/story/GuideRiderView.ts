import type { Point } from '../../../engine/geometry'
import type { BatchEffect } from '../../../render/BatchEffect'
import { showEffect } from '../../../ui/common/showEffect'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { walkToNpc } from '../triggers/walkToNpc'

/** The NPC who gives the player his first mount. */
const BEAST_MASTER_ID = 100117
/** The opacity of the dark boards, out of 255. */
const MASK_OPACITY = 180
/** How far the player must swipe upwards, in points. */
const MIN_SWIPE_HEIGHT = 50

const FINGER_EFFECT_ID = 14
// The finger moves upwards again and again, between these heights.
const FINGER_BOTTOM_Y = -48
const FINGER_TOP_Y = 42
/** In points per frame. */
const FINGER_SPEED = 65 / 60

/** The riding lesson: the player learns to mount with an upward swipe. Nothing else closes the lesson. */
export class GuideRiderView extends QVPanel {
  private touchStartY: number | null = null
  private readonly finger: BatchEffect | null
  private fingerY = FINGER_BOTTOM_Y

  constructor(private readonly controller: ScenePanelController) {
    super('guideRiderView.ExportJson', { closesWithSession: true })
    darkenAround(this, MASK_OPACITY).addListener(this, null, this.downHandler, this.upHandler)
    this.showPicture('arrow', 'outPic/guideRiderArrow.png')
    this.finger = showEffect(this, this, FINGER_EFFECT_ID, { y: FINGER_BOTTOM_Y, scale: 1 })
    this.eachFrame(this.moveFinger)
    // The character mounts by himself for long walks. He dismounts here so that the swipe has an effect.
    controller.sceneModule.walkTester.doRider(false)
  }

  private moveFinger() {
    this.fingerY += FINGER_SPEED
    if (this.fingerY >= FINGER_TOP_Y) this.fingerY = FINGER_BOTTOM_Y
    this.finger?.move(0, this.fingerY)
  }

  private downHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    this.touchStartY = y
  }

  /** After a long enough upward swipe, the player's character mounts and rides to the beast master. */
  private upHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    const swipeHeight = this.touchStartY === null ? 0 : y - this.touchStartY
    if (swipeHeight <= MIN_SWIPE_HEIGHT) return
    const { sceneModule } = this.controller
    this.controller.hideGuideRiderPanel()
    const isRiding = true
    const showsTip = true
    sceneModule.walkTester.doRider(isRiding, showsTip)
    walkToNpc(BEAST_MASTER_ID)
  }
}
