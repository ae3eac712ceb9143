import { facade } from '../../core/roots'
import type { Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ProgressTimer } from '../../engine/ProgressTimer'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/** The button that the mask is drawn for. */
const PICTURE_SIZE = 70
/** Above the button's picture. */
const ORDER = 10
/** What stays free around the mask. */
const BORDER = 4

/** Covers a button, and sweeps away like the hand of a clock while the player has to wait. */
export class CooldownMaskNode extends QVNode {
  /** In milliseconds. */
  private time = 0
  private total = 0
  private timer: ProgressTimer | null = null
  /** Holds the picture; it is never on the screen itself. */
  private readonly image = new QVSprite()
  private readonly path = facade.resPath.getUIPath('outPic/skill_cd_mask.png')

  /** While it runs, the mask stands in the container. */
  constructor(
    private container: Node | null,
    private readonly size: Readonly<Size>,
  ) {
    super()
    this.setAnchorPoint(0.5, 0.5)
    this.zOrder = ORDER
    facade.resourceManager.loadImageTo(this.image, this.path, () => this.onPicture())
  }

  start(time = 0) {
    this.total = time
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
    else this.showTime()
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

  /** Whoever began to wait before the picture was there waits the whole time from now on. */
  private onPicture() {
    this.timer = facade.displayFactory.newProgressTimer(this.image)
    if (!this.timer) return
    const { width, height } = this.size
    this.timer.setScale(-(width - BORDER) / PICTURE_SIZE, (height - BORDER) / PICTURE_SIZE)
    this.addChild(this.timer)
    this.start(this.total)
  }

  private showTime() {
    if (this.timer) this.timer.percentage = 100 - Math.floor((this.time / this.total) * 100)
  }
}
