import type { Texture } from 'pixi.js'
import { CORNER_SIZE, Drawing, isInvisible } from './Drawing'

/** Place, and place in the texture. */
const POINT_SIZE = 4
const PATCH_SIZE = 4 * POINT_SIZE

/** Any number of patches of one texture, each in a colour: letters, stretched frames, filled rectangles. */
export class Patchwork extends Drawing {
  private points = new Float32Array(0)
  private colors = new Uint32Array(0)
  private count = 0

  /** Patches stand on whole pixels of the screen, which keeps letters sharp. */
  onPixels = false

  get patches() {
    return this.count
  }

  /** Starts anew with room for a number of patches. */
  reset(texture: Texture, room: number) {
    this.texture = texture
    this.count = 0
    if (room > this.colors.length) {
      this.points = new Float32Array(room * PATCH_SIZE)
      this.colors = new Uint32Array(room)
    }
    this.attributeSize = 0
    this.indexSize = 0
    this.onViewUpdate()
  }

  /** An upright rectangle; u and v run to the right and down in the texture. */
  addRect(
    left: number,
    bottom: number,
    right: number,
    top: number,
    u0: number,
    v0: number,
    u1: number,
    v1: number,
    color: number,
  ) {
    const points = this.points
    let i = this.count * PATCH_SIZE
    points[i++] = left
    points[i++] = top
    points[i++] = u0
    points[i++] = v0
    points[i++] = right
    points[i++] = top
    points[i++] = u1
    points[i++] = v0
    points[i++] = right
    points[i++] = bottom
    points[i++] = u1
    points[i++] = v1
    points[i++] = left
    points[i++] = bottom
    points[i++] = u0
    points[i] = v1
    this.finishPatch(color)
  }

  /** Any four corners one after the other around the patch, each with x, y, u and v. */
  addPatch(corners: ArrayLike<number>, color: number) {
    this.points.set(corners, this.count * PATCH_SIZE)
    this.finishPatch(color)
  }

  /** Something changed that 'prepare' will turn into patches. */
  touch() {
    this.onViewUpdate()
  }

  /** All patches from one on take another colour. */
  setColor(color: number, from = 0, to = this.count) {
    this.colors.fill(color, from, to)
    this.onViewUpdate()
  }

  pack(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const { a, b, c, d, tx, ty } = this.groupTransform
    const { points, colors, count } = this
    const mode = (textureId << 16) | (this.program << 1) | (this.onPixels ? 1 : 0)
    let into = start
    let from = 0
    for (let patch = 0; patch < count; patch++) {
      const color = this.shade(colors[patch]!)
      if (isInvisible(color)) {
        floats.fill(0, into, into + 4 * CORNER_SIZE)
        into += 4 * CORNER_SIZE
        from += PATCH_SIZE
        continue
      }
      for (let corner = 0; corner < 4; corner++) {
        const x = points[from]!
        const y = points[from + 1]!
        floats[into] = a * x + c * y + tx
        floats[into + 1] = b * x + d * y + ty
        floats[into + 2] = points[from + 2]!
        floats[into + 3] = points[from + 3]!
        words[into + 4] = color
        words[into + 5] = mode
        into += CORNER_SIZE
        from += POINT_SIZE
      }
    }
  }

  private finishPatch(color: number) {
    this.colors[this.count++] = color
    this.attributeSize += 4
    this.indexSize += 6
  }
}
