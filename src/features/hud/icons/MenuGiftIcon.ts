import { facade, gameData } from '../../../core/roots'
import { HopMotion } from '../../../ui/common/HopMotion'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { MenuIcon } from './MenuIcon'

const FRAMES_PER_SECOND = 60
const GLOW_Z_ORDER = 6
const GLOW_OFFSET = { x: 4, y: -5 }

/** An icon that hops now and then to draw attention. */
export class MenuGiftIcon extends MenuIcon {
  private glow: QVNode | null = null
  private hopAnimation: Disposable | null = null
  private readonly motion = new HopMotion(0, startsResting => this.showGlow(startsResting))

  /** Shows or hides a second glow, besides the one of `setEffect`. The second one is hidden while the icon hops. */
  setEffect2(value: boolean) {
    const hasGlow = this.glow !== null
    if (value !== hasGlow) this.glow = value ? this.addGlow() : this.removePart(this.glow)
  }

  private addGlow() {
    const glow = new QVNode()
    showEffect(glow, glow, gameData.allTemplates.effectTemplateList.GIFT_ICON_EFFECT)
    return this.addPart(glow, facade.layerManager.mainMenuBgContainer, GLOW_Z_ORDER, GLOW_OFFSET)
  }

  /** Lets the icon hop, with rests in between. */
  setFloat(isOn: boolean, restSeconds: number, isShowEffect?: boolean) {
    this.motion.restFrames = restSeconds * FRAMES_PER_SECOND
    this.hopAnimation = this.belongings.drop(this.hopAnimation)
    if (!isOn) return
    if (isShowEffect !== undefined) this.setEffect2(isShowEffect)
    this.hopAnimation = this.belongings.eachFrame(this.tick)
  }

  tick() {
    const hasMoved = this.motion.tick()
    if (hasMoved) this.movePart(this.picture, 0, this.motion.height)
  }

  /** The icon itself decides whether the glow's node is visible, so only the effect inside it is shown or hidden. */
  private showGlow(isVisible: boolean) {
    for (const effect of this.glow?.children ?? []) effect.visible = isVisible
  }
}
