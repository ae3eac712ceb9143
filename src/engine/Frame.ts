import type { Texture } from 'pixi.js'
import type { Point, Rect, Size } from './geometry'

/** Where one picture lies in an atlas, as its frame list has it. */
export interface FrameData {
  rect: Rect
  /** The place of the rectangle's upper left corner in the untrimmed picture. */
  offset?: Point
  originalSize?: Size
  /** Of what is shown enlarged: how many points of the atlas lie on one of the picture's own, in each direction. */
  density?: number
}

/** A picture that can be shown: a whole file or a part of an atlas. */
export class Frame {
  readonly width: number
  readonly height: number

  /** The part that is drawn, from the lower left corner of the untrimmed picture. */
  readonly left: number
  readonly bottom: number
  readonly right: number
  readonly top: number

  /** The same part in the texture, as fractions from its upper left corner. */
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
