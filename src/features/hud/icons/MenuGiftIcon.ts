import { facade, gameData } from '../../../core/roots'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { MenuIcon } from './MenuIcon'

const FRAMES_PER_SECOND = 60
/** In points. The icon moves one point further before it turns. */
const HOP_HEIGHT = 6
/** The icon hops twice, and turns at the top and at the bottom of each hop. */
const TURNS_BEFORE_REST = 4
/** The icon moves by one point in this many frames. */
const FRAMES_PER_POINT = 2
const GLOW_Z_ORDER = 6
const GLOW_OFFSET = { x: 4, y: -5 }

/** An icon that hops now and then to draw attention. */
export class MenuGiftIcon extends MenuIcon {
  private glow: QVNode | null = null
  private hopAnimation: Disposable | null = null
  private restFrames = 0
  /** Frames since the last rest began. */
  private frameCount = 0
  /** How many times the icon has turned since the last rest. */
  private turnCount = 0
  private direction: 1 | -1 = 1
  private offsetY = 0

  /** A glow besides that of `setEffect`. It is hidden while the icon hops. */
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
    this.restFrames = restSeconds * FRAMES_PER_SECOND
    this.hopAnimation = this.belongings.drop(this.hopAnimation)
    if (!isOn) return
    if (isShowEffect !== undefined) this.setEffect2(isShowEffect)
    this.hopAnimation = this.belongings.eachFrame(this.tick)
  }

  tick() {
    this.frameCount++
    const isResting = this.frameCount < this.restFrames
    if (isResting || this.frameCount % FRAMES_PER_POINT !== 0) return
    this.offsetY += this.direction
    if (this.offsetY < 0 || this.offsetY > HOP_HEIGHT) this.turn()
    this.movePart(this.picture, 0, this.offsetY)
  }

  private turn() {
    this.direction = this.direction === 1 ? -1 : 1
    this.turnCount++
    const startsResting = this.turnCount === TURNS_BEFORE_REST
    if (startsResting) {
      this.turnCount = 0
      this.frameCount = 0
    }
    // The icon itself decides whether the glow's node is visible, so only the effect inside it is hidden.
    for (const effect of this.glow?.children ?? []) effect.visible = startsResting
  }
}
