import type { Point } from '../../../engine/geometry'
import { showEffect } from '../../../ui/common/showEffect'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { walkToNpc } from '../triggers/walkToNpc'

const BEAST_MASTER = 100117
const DARKNESS = 180
/** How far the finger has to go upwards. */
const SWIPE = 50

const FINGER = 14
const [BOTTOM, TOP] = [-48, 42]
/** In points a frame. */
const SPEED = 65 / 60

/** Teaches a new rider how to mount: nothing but an upward swipe ends it. */
export class GuideRiderView extends QVPanel {
  private downAt: number | null = null

  constructor(private readonly controller: ScenePanelController) {
    super('guideRiderView.ExportJson', { closesWithSession: true })
    darkenAround(this, DARKNESS).addListener(this, null, this.downHandler, this.upHandler)
    this.showPicture('arrow', 'outPic/guideRiderArrow.png')
    const finger = showEffect(this, this, FINGER, { y: BOTTOM, scale: 1 })
    let y = BOTTOM
    this.eachFrame(() => {
      y = y + SPEED >= TOP ? BOTTOM : y + SPEED
      finger?.move(0, y)
    })
  }

  private downHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    this.downAt = y
  }

  /** He mounts and rides to who gave him the mount. */
  private upHandler(_view: unknown, _phase: unknown, { y }: Readonly<Point>) {
    if (this.downAt === null || y - this.downAt <= SWIPE) return
    const { sceneModule } = this.controller
    this.controller.hideGuideRiderPanel()
    sceneModule.walkTester.doRider(true, true)
    walkToNpc(BEAST_MASTER)
  }
}
