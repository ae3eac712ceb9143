import type { Texture } from 'pixi.js'
import type { Point, Rect, Size } from './geometry'

/** An entry of a frame list: where a picture lies in its atlas. */
export interface FrameData {
  rect: Rect
  /** Where the upper left corner of `rect` lies in the untrimmed picture. */
  offset?: Point
  originalSize?: Size
  /** Atlas pixels per point of the picture in each direction: more than 1 for pictures that are shown enlarged. */
  density?: number
}

/** A picture that nodes can show: a whole file or a part of an atlas. */
export class Frame {
  readonly width: number
  readonly height: number

  // Edges of the trimmed part that is drawn, from the lower left corner of the untrimmed picture
  readonly left: number
  readonly bottom: number
  readonly right: number
  readonly top: number

  // The same edges in the texture, as fractions from its upper left corner
  readonly u0: number
  readonly v0: number
  readonly u1: number
  readonly v1: number

  /** The renderer's texture, shared by all frames of an atlas. */
  readonly texture: Texture

  constructor(
    readonly name: string,
    texture: Texture,
    { rect, offset, originalSize, density = 1 }: FrameData,
  ) {
    this.texture = texture
    this.width = (originalSize?.width ?? rect.width) / density
    this.height = (originalSize?.height ?? rect.height) / density
    this.left = (offset?.x ?? 0) / density
    this.right = this.left + rect.width / density
    this.top = this.height - (offset?.y ?? 0) / density
    this.bottom = this.top - rect.height / density
    const { width, height } = texture.source
    this.u0 = rect.x / width
    this.v0 = rect.y / height
    this.u1 = (rect.x + rect.width) / width
    this.v1 = (rect.y + rect.height) / height
  }
}
