import { facade, gameData } from '../../../core/roots'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { MenuIcon } from './MenuIcon'

const FRAMES_PER_SECOND = 60
const MAX_HOP_HEIGHT = 6
/** The icon hops twice: it turns at the top, the bottom and the top again, and rests at the turn after those. */
const MAX_TURNS = 3
const GLOW_Z_ORDER = 6

/** An icon that hops now and then to draw attention. */
export class MenuGiftIcon extends MenuIcon {
  private glow: QVNode | null = null
  private hopping: Disposable | null = null
  private restFrames = 0
  private frameCount = 0
  private turns = 0
  private step = 1
  private offsetY = 0

  /** A glow besides that of `setEffect`. It is hidden while the icon hops. */
  setEffect2(value: boolean) {
    if (value === (this.glow !== null)) return
    if (this.glow) {
      this.glow = this.removePart(this.glow)
      return
    }
    const { GIFT_ICON_EFFECT } = gameData.allTemplates.effectTemplateList
    this.glow = new QVNode()
    const effect = facade.effectManager.setEffect(GIFT_ICON_EFFECT, false, null, this.glow, false)
    if (effect) this.glow.own(effect)
    this.addPart(this.glow, facade.layerManager.mainMenuBgContainer, GLOW_Z_ORDER, { x: 4, y: -5 })
  }

  /** Lets the icon hop, with so many seconds of rest in between. */
  setFloat(isOn: boolean, restSeconds: number, isShowEffect?: boolean) {
    this.restFrames = restSeconds * FRAMES_PER_SECOND
    this.hopping = this.belongings.drop(this.hopping)
    if (!isOn) return
    if (isShowEffect !== undefined) this.setEffect2(isShowEffect)
    this.hopping = this.belongings.eachFrame(this.tick)
  }

  /** Counts the frames of rest, then moves the icon by a point every second frame. */
  tick() {
    this.frameCount++
    if (this.frameCount < this.restFrames || this.frameCount % 2 !== 0) return
    this.offsetY += this.step
    if (this.offsetY < 0 || this.offsetY > MAX_HOP_HEIGHT) this.reverseHop()
    this.movePart(this.picture, 0, this.offsetY)
  }

  private reverseHop() {
    this.step = -this.step
    this.turns++
    const isResting = this.step > 0 && this.turns > MAX_TURNS
    if (isResting) this.turns = this.frameCount = 0
    for (const effect of this.glow?.children ?? []) effect.visible = isResting
  }
}
