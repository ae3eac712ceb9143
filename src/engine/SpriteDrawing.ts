import { Drawing, FLOATS_PER_VERTEX, isInvisible, PLAIN_PROGRAM } from './Drawing'
import type { Frame } from './Frame'

const WHITE = 0xffffffff

/** Draws one frame at its own size. Most drawings are of this kind, so its loop is unrolled for speed. */
export class SpriteDrawing extends Drawing {
  private frame: Frame | null = null
  private packedColor = WHITE

  setFrame(frame: Frame) {
    this.frame = frame
    this.texture = frame.texture
    this.attributeSize = 4
    this.indexSize = 6
    this.onViewUpdate()
  }

  setColor(color: number) {
    this.packedColor = color
    this.onViewUpdate()
  }

  writeVertices(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const frame = this.frame
    if (!frame) return
    const { a, b, c, d, tx, ty } = this.groupTransform
    const { left, bottom, right, top, u0, v0, u1, v1 } = frame
    const hasColorProgram = this.program !== PLAIN_PROGRAM
    const color = this.darkenIfPressed(hasColorProgram ? WHITE : this.packedColor)
    const mode = this.packMode(textureId, false)
    if (isInvisible(color)) {
      floats.fill(0, start, start + 4 * FLOATS_PER_VERTEX)
      return
    }
    let i = start
    floats[i] = a * left + c * top + tx
    floats[i + 1] = b * left + d * top + ty
    floats[i + 2] = u0
    floats[i + 3] = v0
    words[i + 4] = color
    words[i + 5] = mode
    i += FLOATS_PER_VERTEX
    floats[i] = a * right + c * top + tx
    floats[i + 1] = b * right + d * top + ty
    floats[i + 2] = u1
    floats[i + 3] = v0
    words[i + 4] = color
    words[i + 5] = mode
    i += FLOATS_PER_VERTEX
    floats[i] = a * right + c * bottom + tx
    floats[i + 1] = b * right + d * bottom + ty
    floats[i + 2] = u1
    floats[i + 3] = v1
    words[i + 4] = color
    words[i + 5] = mode
    i += FLOATS_PER_VERTEX
    floats[i] = a * left + c * bottom + tx
    floats[i + 1] = b * left + d * bottom + ty
    floats[i + 2] = u0
    floats[i + 3] = v1
    words[i + 4] = color
    words[i + 5] = mode
  }
}
