import { CORNER_SIZE, Drawing, isInvisible } from './Drawing'
import type { Frame } from './Frame'
import type { Color } from './geometry'

/** The renderer packs colours as alpha, blue, green, red. */
export function packColor({ r, g, b }: Readonly<Color>, opacity: number) {
  return ((opacity << 24) | (b << 16) | (g << 8) | r) >>> 0
}

/** One frame at its own size: what there is most of, so it is packed by hand. */
export class Picture extends Drawing {
  private frame: Frame | null = null
  private packedColor = 0xffffffff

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

  pack(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const frame = this.frame
    if (!frame) return
    const { a, b, c, d, tx, ty } = this.groupTransform
    const { left, bottom, right, top, u0, v0, u1, v1 } = frame
    // Where only the program speaks, the picture's own colour is left out.
    const color = this.shade(this.program ? 0xffffffff : this.packedColor)
    const mode = (textureId << 16) | (this.program << 1)
    if (isInvisible(color)) {
      floats.fill(0, start, start + 4 * CORNER_SIZE)
      return
    }
    let i = start
    floats[i] = a * left + c * top + tx
    floats[i + 1] = b * left + d * top + ty
    floats[i + 2] = u0
    floats[i + 3] = v0
    words[i + 4] = color
    words[i + 5] = mode
    i += CORNER_SIZE
    floats[i] = a * right + c * top + tx
    floats[i + 1] = b * right + d * top + ty
    floats[i + 2] = u1
    floats[i + 3] = v0
    words[i + 4] = color
    words[i + 5] = mode
    i += CORNER_SIZE
    floats[i] = a * right + c * bottom + tx
    floats[i + 1] = b * right + d * bottom + ty
    floats[i + 2] = u1
    floats[i + 3] = v1
    words[i + 4] = color
    words[i + 5] = mode
    i += CORNER_SIZE
    floats[i] = a * left + c * bottom + tx
    floats[i + 1] = b * left + d * bottom + ty
    floats[i + 2] = u0
    floats[i + 3] = v1
    words[i + 4] = color
    words[i + 5] = mode
  }
}
