import type { Texture } from 'pixi.js'
import { Drawing, FLOATS_PER_VERTEX, isInvisible, type TextureArea } from './Drawing'

/** x, y, u and v. */
const FLOATS_PER_CORNER = 4
const FLOATS_PER_QUAD = 4 * FLOATS_PER_CORNER
const FLOATS_PER_PACKED_QUAD = 4 * FLOATS_PER_VERTEX

/** Draws any number of quads from one texture, each in its own colour: letters, stretched frames, filled rectangles. */
export class QuadDrawing extends Drawing {
  /** The corners of all quads, with four numbers each. */
  private points = new Float32Array(0)
  private colors = new Uint32Array(0)
  private count = 0

  /** Whether corners are rounded to whole pixels of the screen, which keeps letters sharp. */
  snapsToPixels = false

  get quadCount() {
    return this.count
  }

  /** Removes all quads and makes room for up to `capacity` new ones. */
  reset(texture: Texture, capacity: number) {
    this.texture = texture
    this.count = 0
    if (capacity > this.colors.length) {
      this.points = new Float32Array(capacity * FLOATS_PER_QUAD)
      this.colors = new Uint32Array(capacity)
    }
    this.attributeSize = 0
    this.indexSize = 0
    this.onViewUpdate()
  }

  /** Adds an unrotated rectangle that shows this area of the texture. */
  addRect(left: number, bottom: number, right: number, top: number, area: TextureArea, color: number) {
    this.setCorner(0, left, top, area.u0, area.v0)
    this.setCorner(1, right, top, area.u1, area.v0)
    this.setCorner(2, right, bottom, area.u1, area.v1)
    this.setCorner(3, left, bottom, area.u0, area.v1)
    this.finishQuad(color)
  }

  /** Adds a quad of any shape. The four corners follow each other around it, each with x, y, u and v. */
  addQuad(corners: ArrayLike<number>, color: number) {
    this.points.set(corners, this.count * FLOATS_PER_QUAD)
    this.finishQuad(color)
  }

  /** Makes the renderer call `updateQuads` before it draws again. */
  invalidate() {
    this.onViewUpdate()
  }

  /** Recolours the quads from index `from` up to `to`, without `to` itself. */
  setColor(color: number, from = 0, to = this.count) {
    this.colors.fill(color, from, to)
    this.onViewUpdate()
  }

  writeVertices(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const { a, b, c, d, tx, ty } = this.groupTransform
    const { points, colors, count } = this
    const mode = this.packMode(textureId, this.snapsToPixels)
    for (let quad = 0; quad < count; quad++) {
      const color = this.darkenIfPressed(colors[quad]!)
      let from = quad * FLOATS_PER_QUAD
      let into = start + quad * FLOATS_PER_PACKED_QUAD
      if (isInvisible(color)) {
        floats.fill(0, into, into + FLOATS_PER_PACKED_QUAD)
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
        into += FLOATS_PER_VERTEX
        from += FLOATS_PER_CORNER
      }
    }
  }

  /** Sets a corner of the quad that is being added. */
  private setCorner(corner: number, x: number, y: number, u: number, v: number) {
    const i = this.count * FLOATS_PER_QUAD + corner * FLOATS_PER_CORNER
    this.points[i] = x
    this.points[i + 1] = y
    this.points[i + 2] = u
    this.points[i + 3] = v
  }

  private finishQuad(color: number) {
    this.colors[this.count++] = color
    this.attributeSize += 4
    this.indexSize += 6
  }
}
