import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** Position and z-order of the sign on a plot that the next level unlocks. */
const NEXT_PLOT_SIGN = { x: 55, y: 55, order: 1 }
const NO_EFFECT = -1

/** A stage of a growing crop: start in seconds after sowing, effect id, x, y, scale in percent. */
export type CropStage = readonly number[]

/** One plot of the garden with its crop. */
export class HomeLand {
  private landFlag: QVSprite | null = null
  private crop: Disposable | null = null
  private effectId = NO_EFFECT

  /** `panel` owns everything that is added to the plot, and disposes it. */
  constructor(
    private readonly panel: QVNode,
    readonly land: QVSprite,
  ) {}

  setVisible(isVisible: boolean) {
    this.land.visible = isVisible
  }

  /** Shows or hides the sign on a plot that the next level unlocks. */
  setLandFlag(isShown: boolean) {
    const wasShown = this.landFlag !== null
    if (isShown !== wasShown) this.landFlag = isShown ? this.addLandFlag() : this.panel.drop(this.landFlag)
  }

  private addLandFlag() {
    const sign = this.panel.own(new QVSprite())
    sign.setFrame('icon/home_landMark.png')
    sign.setPosition(NEXT_PLOT_SIGN.x, NEXT_PLOT_SIGN.y)
    this.land.addChild(sign, NEXT_PLOT_SIGN.order)
    return sign
  }

  /** Shows the plot as unlocked or locked. */
  setLandIsOpen(isUnlocked: boolean) {
    this.land.setFrame(`icon/home_land${isUnlocked ? 1 : 2}.png`)
  }

  /** Shows a stage of the crop, or an empty plot if there is none. An effect that is already shown is not restarted. */
  setFlantEffect(stage?: CropStage) {
    const [, effectId = NO_EFFECT, x = 0, y = 0, percent = 100] = stage ?? []
    if (effectId === this.effectId) return
    this.effectId = effectId
    this.crop = this.panel.drop(this.crop)
    if (stage) this.crop = showEffect(this.panel, this.land, effectId, { x, y, scale: percent / 100 })
  }
}
