import { facade } from '../../core/roots'
import { ScrollingTexture } from '../../engine/ScrollingTexture'
import { QVNode } from './QVNode'

/** A square with a scrolling texture, which is masked by a second texture that does not move. */
export class FlowTextureNode extends QVNode {
  private flow: ScrollingTexture | null = null
  private offsetU = 0
  private offsetV = 0

  /** `texture1` scrolls and `texture2` is the mask. Speeds are in picture widths and heights per second. */
  constructor(
    private readonly texture1: string,
    private readonly texture2: string,
    private readonly size: number,
    private readonly speedU = 0,
    private readonly speedV = 0,
  ) {
    super()
    this.setContentSize(size, size)
    for (const path of new Set([texture1, texture2])) {
      facade.resourceManager.loadImage(path, this.loadHandler, this)
    }
    if (speedU !== 0 || speedV !== 0) facade.ticker.addTick(this.tick, this)
  }

  tick(frameTime: number) {
    this.offsetU = wrapOffset(this.offsetU + this.speedU * frameTime)
    this.offsetV = wrapOffset(this.offsetV + this.speedV * frameTime)
    this.flow?.setOffset(this.offsetU, this.offsetV)
  }

  override dispose() {
    facade.ticker.removeTick(this.tick, this)
    facade.displayFactory.release(this.flow)
    for (const path of [this.texture1, this.texture2]) facade.resourceManager.removeQuote(path, this)
    super.dispose()
  }

  /** Creates the visible node as soon as both pictures are loaded. */
  private loadHandler() {
    const { textureCache } = facade.displayFactory
    const scrollingTexture = textureCache.get(this.texture1)
    const maskTexture = textureCache.get(this.texture2)
    if (this.flow || !scrollingTexture || !maskTexture) return
    this.flow = new ScrollingTexture(scrollingTexture, maskTexture)
    this.flow.retain()
    this.flow.setContentSize(this.size, this.size)
    this.addChild(this.flow)
  }
}

function wrapOffset(offset: number) {
  return Math.abs(offset) > 1 ? 0 : offset
}
