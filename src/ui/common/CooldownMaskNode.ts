import { facade } from '../../core/roots'
import type { Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ProgressTimer } from '../../engine/ProgressTimer'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/** The size of the button for which the mask picture was drawn. */
const MASK_PICTURE_SIZE = 70
/** The z-order above the button's picture. */
const MASK_Z_ORDER = 10
/** The button's border, which the mask does not cover, on both sides together. */
const BORDER = 4

/** The cooldown of a button: a dark mask that is swept away like by the hand of a clock. */
export class CooldownMaskNode extends QVNode {
  /** Milliseconds since the cooldown started. */
  private time = 0
  /** The length of the cooldown in milliseconds. */
  private total = 0
  /** The mask that covers the button. */
  private timer: ProgressTimer | null = null
  /** Only loads the picture for the mask. It is never added to the scene. */
  private readonly image = new QVSprite()
  private readonly path = facade.resPath.getUIPath('outPic/skill_cd_mask.png')

  /** The mask is added to the container when a cooldown starts, and removed when it ends. */
  constructor(
    private container: Node | null,
    private readonly size: Readonly<Size>,
  ) {
    super()
    this.setAnchorPoint(0.5, 0.5)
    this.zOrder = MASK_Z_ORDER
    facade.resourceManager.loadImageTo(this.image, this.path, () => this.handlePictureLoaded())
  }

  start(cooldownMs = 0) {
    this.total = cooldownMs
    this.time = 0
    if (this.timer) facade.ticker.addTick(this.tick, this)
    if (this.container && this.parent !== this.container) this.container.addChild(this)
  }

  stop() {
    if (this.timer) this.timer.percentage = 0
    facade.ticker.removeTick(this.tick, this)
    this.removeFromParent()
  }

  tick(frameTime: number) {
    this.time += frameTime * 1000
    if (this.time >= this.total) this.stop()
    else this.updateSweep()
  }

  override dispose() {
    this.container = null
    this.stop()
    facade.resourceManager.removeImageQuote(this.path, this.image)
    this.image.dispose()
    facade.displayFactory.release(this.timer)
    this.timer = null
    super.dispose()
  }

  /** A cooldown that started before the picture was loaded starts again now. */
  private handlePictureLoaded() {
    this.timer = facade.displayFactory.newProgressTimer(this.image)
    if (!this.timer) return
    const { width, height } = this.size
    // The shown part shrinks counterclockwise, so the mask is mirrored.
    this.timer.setScale(-(width - BORDER) / MASK_PICTURE_SIZE, (height - BORDER) / MASK_PICTURE_SIZE)
    this.addChild(this.timer)
    this.start(this.total)
  }

  private updateSweep() {
    if (this.timer) this.timer.percentage = 100 - Math.floor((this.time / this.total) * 100)
  }
}
