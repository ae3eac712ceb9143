import { COVERAGE } from './Drawing'
import { glyphs } from './GlyphAtlas'
import type { Size } from './geometry'
import { Patchwork } from './Patchwork'
import { Typeface } from './Typeface'
import type { TextLine } from './textLayout'

/** Parts of the font size: Chinese letters fill their square, and a line leaves them room above and below. */
export const LINE_HEIGHT = 1.25
/** From the lower edge of a line to the one on which the letters stand. */
const BASELINE = 0.245

/** A text is drawn anew for a scale that differs by more than this, when it has stayed for some frames. */
const SCALE_TOLERANCE = 0.01
const REST = 3
const SMALLEST = 0.5
const LARGEST = 3

/** Texts whose letters were drawn for another scale, with the frames since it last changed. */
const restless = new Map<Writing, number>()

/** Called with every picture: what has stopped growing or shrinking gets letters of its size. */
export function settleWritings() {
  for (const [writing, frames] of restless) {
    if (frames < REST) {
      restless.set(writing, frames + 1)
      continue
    }
    restless.delete(writing)
    writing.touch()
  }
}

/** The renderer's side of a text: one patch a letter, cut from the atlas when the text is about to be drawn. */
export class Writing extends Patchwork {
  lines: readonly TextLine[] = []
  face = Typeface.of('')
  size = 20
  box: Size = { width: 0, height: 0 }
  /** 0 to 2, from the left and from the top. */
  alignX = 0
  alignY = 0
  ink = 0xffffffff
  shadow: { x: number; y: number; rim: number; ink: number } | null = null

  /** The atlas in which the letters were found, or none when they must be looked up again. */
  private generation = 0
  /** For which the letters were drawn. */
  private scaleDrawn = 1

  constructor() {
    super()
    this.program = COVERAGE
  }

  /** Something changed: the letters are placed anew before they are seen again. */
  override touch() {
    this.generation = 0
    super.touch()
  }

  /** Letters keep their places when only their colour changes, as with everything that fades. */
  setInk(ink: number, shadowInk: number) {
    this.ink = ink
    const shadowed = this.shadow ? this.patches / 2 : 0
    if (this.shadow) this.shadow.ink = shadowInk
    this.setColor(shadowInk, 0, shadowed)
    this.setColor(ink, shadowed)
  }

  override prepare() {
    if (this.generation === glyphs.generation) return
    this.scaleDrawn = this.measureScale()
    // The atlas may be full half way and start anew; then once more from the beginning.
    for (let tries = 0; tries < 2 && this.generation !== glyphs.generation; tries++) {
      this.generation = glyphs.generation
      this.placeLetters()
    }
    glyphs.upload()
  }

  override pack(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const { b, c } = this.groupTransform
    const isSettled = Math.abs(this.measureScale() / this.scaleDrawn - 1) < SCALE_TOLERANCE
    if (!isSettled) restless.set(this, 0)
    this.onPixels = isSettled && b === 0 && c === 0
    super.pack(floats, words, start, textureId)
  }

  /** How much larger than written the text is shown; what is tiny or huge will not stay so. */
  private measureScale() {
    const { c, d } = this.groupTransform
    return Math.min(LARGEST, Math.max(SMALLEST, Math.hypot(c, d)))
  }

  private placeLetters() {
    const letters = this.lines.reduce((sum, line) => sum + line.letters.length, 0)
    this.reset(glyphs.texture, this.shadow ? letters * 2 : letters)
    const { shadow } = this
    if (shadow) this.placeText(shadow.x, shadow.y, shadow.ink, shadow.rim)
    this.placeText(0, 0, this.ink)
  }

  /** Letters stand on whole pixels from the corner of the box, so that they keep their distances while it moves. */
  private placeText(shiftX: number, shiftY: number, ink: number, rim = 0) {
    const { lines, face, size, box } = this
    const pixels = glyphs.scale * this.scaleDrawn
    const lineHeight = size * LINE_HEIGHT
    const top = box.height - ((box.height - lines.length * lineHeight) * this.alignY) / 2 + shiftY
    for (const [index, line] of lines.entries()) {
      const y = Math.round((top - (index + 1) * lineHeight + size * BASELINE) * pixels)
      let pen = ((box.width - line.width) * this.alignX) / 2 + shiftX
      for (const letter of line.letters) {
        const glyph = glyphs.find(letter, face, size * pixels, rim * pixels)
        const x = Math.round(pen * pixels)
        pen += face.widthOf(letter) * size
        if (!glyph) continue
        const { left, bottom, right, top, u0, v0, u1, v1 } = glyph
        this.addRect(
          (x + left) / pixels,
          (y + bottom) / pixels,
          (x + right) / pixels,
          (y + top) / pixels,
          u0,
          v0,
          u1,
          v1,
          ink,
        )
      }
    }
  }
}
