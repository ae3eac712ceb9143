import { Sprite as PixiSprite, type Texture } from 'pixi.js'
import type { Color } from './geometry'

/** The renderer packs colours as alpha, blue, green, red. */
export function packColor({ r, g, b }: Readonly<Color>, opacity: number) {
  return ((opacity << 24) | (b << 16) | (g << 8) | r) >>> 0
}

/** A picture on the renderer's side whose colour is its own, untouched by what stands above it. */
export class Picture extends PixiSprite {
  private ownColor = 0xffffffff

  constructor(texture?: Texture) {
    super(texture)
    this.ownColor = 0xffffffff
  }

  setColor(color: Readonly<Color>, opacity: number) {
    this.ownColor = packColor(color, opacity)
    this.onViewUpdate()
  }

  // @ts-expect-error the renderer declares a field, which it only ever assigns and reads
  override get groupColorAlpha() {
    return this.ownColor ?? 0xffffffff
  }
  override set groupColorAlpha(_inherited: number) {}
}
