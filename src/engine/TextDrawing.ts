import { GLYPH_PROGRAM } from './Drawing'
import { glyphs } from './GlyphAtlas'
import type { Size } from './geometry'
import { QuadDrawing } from './QuadDrawing'
import { Typeface } from './Typeface'
import type { TextLine } from './textLayout'

/** In font sizes. Chinese letters fill their square, so lines need some space between them. */
export const LINE_HEIGHT = 1.25
/** Height of the baseline above the lower edge of a line, in font sizes. */
const BASELINE = 0.245

/** A text gets new letters when its scale differs by more than this share from the scale at which they were drawn. */
const SCALE_TOLERANCE = 0.01
/** A text gets new letters only when its scale has been constant for this many frames. */
const FRAMES_BEFORE_REDRAW = 3
const MIN_GLYPH_SCALE = 0.5
const MAX_GLYPH_SCALE = 3

/** Texts that have grown or shrunk, with the number of frames since their scale last changed. */
const rescaledTexts = new Map<TextDrawing, number>()

/** Called every frame: texts that have stopped growing or shrinking get letters of their new size. */
export function redrawRescaledTexts() {
  for (const [text, frames] of rescaledTexts) {
    if (frames < FRAMES_BEFORE_REDRAW) {
      rescaledTexts.set(text, frames + 1)
      continue
    }
    rescaledTexts.delete(text)
    text.invalidate()
  }
}

/** A second copy of the letters behind the text, shifted and made bolder by an outline. In points. */
interface TextShadow {
  x: number
  y: number
  outline: number
  packedColor: number
}

/** Draws a text with one quad per letter, cut from the glyph atlas. */
export class TextDrawing extends QuadDrawing {
  lines: readonly TextLine[] = []
  face = Typeface.of('')
  /** The font size in points. */
  size = 20
  box: Size = { width: 0, height: 0 }
  /** 0 is left, 1 the centre, 2 right. */
  alignX = 0
  /** 0 is top, 1 the centre, 2 bottom. */
  alignY = 0
  packedColor = 0xffffffff
  shadow: TextShadow | null = null

  /** Generation of the atlas in which the letters were looked up, or 0 when they must be placed anew. */
  private atlasGeneration = 0
  /** The scale on the screen for which the letters were drawn. */
  private glyphScale = 1

  constructor() {
    super()
    this.program = GLYPH_PROGRAM
  }

  override invalidate() {
    this.atlasGeneration = 0
    super.invalidate()
  }

  /** Recolours the letters without placing them anew, which keeps fading cheap. */
  setPackedColors(text: number, shadow: number) {
    this.packedColor = text
    if (this.shadow) this.shadow.packedColor = shadow
    // The shadow's letters come first, see `placeLetters`.
    const firstOfText = this.shadow ? this.quadCount / 2 : 0
    this.setColor(shadow, 0, firstOfText)
    this.setColor(text, firstOfText)
  }

  override updateQuads() {
    if (this.atlasGeneration === glyphs.generation) return
    this.glyphScale = this.measureScale()
    this.placeLetters()
    // The atlas became full and was emptied while the letters were placed, so all of them are placed once more.
    if (this.atlasGeneration !== glyphs.generation) this.placeLetters()
    glyphs.upload()
  }

  override writeVertices(floats: Float32Array, words: Uint32Array, start: number, textureId: number) {
    const { b, c } = this.groupTransform
    const isAtGlyphScale = Math.abs(this.measureScale() / this.glyphScale - 1) < SCALE_TOLERANCE
    if (!isAtGlyphScale) rescaledTexts.set(this, 0)
    const isUpright = b === 0 && c === 0
    this.snapsToPixels = isAtGlyphScale && isUpright
    super.writeVertices(floats, words, start, textureId)
  }

  /** The scale at which the text is shown. It is limited, since texts are tiny or huge only during animations. */
  private measureScale() {
    const { c, d } = this.groupTransform
    return Math.min(MAX_GLYPH_SCALE, Math.max(MIN_GLYPH_SCALE, Math.hypot(c, d)))
  }

  private placeLetters() {
    const { shadow, packedColor } = this
    this.atlasGeneration = glyphs.generation
    const letterCount = this.lines.reduce((sum, line) => sum + line.letters.length, 0)
    this.reset(glyphs.texture, shadow ? letterCount * 2 : letterCount)
    if (shadow) this.placeText(shadow.x, shadow.y, shadow.packedColor, shadow.outline)
    this.placeText(0, 0, packedColor)
  }

  /** Letters stand on whole pixels relative to the box, so that their distances do not change while it moves. */
  private placeText(shiftX: number, shiftY: number, color: number, outline = 0) {
    const { lines, face, size, box } = this
    const pixelsPerPoint = glyphs.scale * this.glyphScale
    const lineHeight = size * LINE_HEIGHT
    const freeHeight = box.height - lines.length * lineHeight
    const textTop = box.height - (freeHeight * this.alignY) / 2 + shiftY
    for (const [index, line] of lines.entries()) {
      const baseline = textTop - (index + 1) * lineHeight + size * BASELINE
      const y = Math.round(baseline * pixelsPerPoint)
      const freeWidth = box.width - line.width
      let letterX = (freeWidth * this.alignX) / 2 + shiftX
      for (const letter of line.letters) {
        const glyph = glyphs.findGlyph(letter, face, size * pixelsPerPoint, outline * pixelsPerPoint)
        const x = Math.round(letterX * pixelsPerPoint)
        letterX += face.widthOf(letter) * size
        if (!glyph) continue
        this.addRect(
          (x + glyph.left) / pixelsPerPoint,
          (y + glyph.bottom) / pixelsPerPoint,
          (x + glyph.right) / pixelsPerPoint,
          (y + glyph.top) / pixelsPerPoint,
          glyph,
          color,
        )
      }
    }
  }
}
