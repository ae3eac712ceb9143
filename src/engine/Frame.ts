import type { Texture } from 'pixi.js'
import type { TextureArea } from './Drawing'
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
export class Frame implements TextureArea {
  readonly width: number
  readonly height: number

  // Edges of the trimmed part that is drawn, from the lower left corner of the untrimmed picture
  readonly left: number
  readonly bottom: number
  readonly right: number
  readonly top: number

  // Edges of the drawn part in the texture, see `TextureArea`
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
    const { x: offsetX, y: offsetY } = offset ?? { x: 0, y: 0 }
    const untrimmed = originalSize ?? rect
    this.texture = texture
    this.width = untrimmed.width / density
    this.height = untrimmed.height / density
    this.left = offsetX / density
    this.right = this.left + rect.width / density
    this.top = this.height - offsetY / density
    this.bottom = this.top - rect.height / density
    const atlas = texture.source
    this.u0 = rect.x / atlas.width
    this.v0 = rect.y / atlas.height
    this.u1 = (rect.x + rect.width) / atlas.width
    this.v1 = (rect.y + rect.height) / atlas.height
  }
}
