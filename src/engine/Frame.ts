import { groupD8, Rectangle, Texture, type TextureSource } from 'pixi.js'
import type { Point, Rect, Size } from './geometry'

/** Where one picture lies in an atlas, as its frame list has it. */
export interface FrameData {
  rect: Rect
  /** The place of the rectangle's upper left corner in the untrimmed picture. */
  offset?: Point
  originalSize?: Size
}

/** A picture that can be shown: a whole file or a part of an atlas. */
export class Frame {
  readonly width: number
  readonly height: number
  /** The renderer's texture, upright under the vertical flip at the root of the stage. */
  readonly texture: Texture

  constructor(
    readonly name: string,
    source: TextureSource,
    { rect, offset, originalSize }: FrameData,
  ) {
    this.width = originalSize?.width ?? rect.width
    this.height = originalSize?.height ?? rect.height
    const trimmed = this.width !== rect.width || this.height !== rect.height
    this.texture = new Texture({
      source,
      frame: new Rectangle(rect.x, rect.y, rect.width, rect.height),
      orig: new Rectangle(0, 0, this.width, this.height),
      trim: trimmed
        ? new Rectangle(offset?.x ?? 0, this.height - (offset?.y ?? 0) - rect.height, rect.width, rect.height)
        : undefined,
      rotate: groupD8.MIRROR_VERTICAL,
    })
  }
}
