import { COVERAGE } from './Drawing'
import { type GlyphAtlas, glyphs } from './GlyphAtlas'
import type { Color } from './geometry'
import { Node } from './Node'
import { Patchwork } from './Patchwork'
import { packColor } from './Picture'
import { Typeface } from './Typeface'
import { breakLines, type TextLine } from './textLayout'

/** Parts of the font size: Chinese letters fill their square, and a line leaves them room above and below. */
const LINE_HEIGHT = 1.25
/** From the lower edge of a line to the one on which the letters stand. */
const BASELINE = 0.245

/** Left or top, centre, right or bottom. */
export type Alignment = 0 | 1 | 2

interface Shadow {
  color: Readonly<Color>
  x: number
  y: number
}

/** The renderer's side of a label: one patch a letter, cut from the atlas when the label is drawn. */
class Writing extends Patchwork {
  owner: Label | null = null

  override prepare() {
    this.owner?.write()
  }
}

/** A text in a font of the system. Its size can be read right after a change. */
export class Label extends Node {
  declare readonly view: Writing

  private content = ''
  private size: number
  private face = Typeface.of('')
  private faceName = ''
  private areaWidth = 0
  private areaHeight = 0
  private alignX: Alignment = 0
  private alignY: Alignment = 0
  private shadow: Shadow | null = null

  private lines: TextLine[] = []
  /** How many of the patches are shadow; they lie below the letters. */
  private shadowPatches = 0
  /** The atlas in which the letters were found, or none when they must be looked up again. */
  private generation = 0

  constructor(text = '', fontSize = 20) {
    super(new Writing(), { x: 0.5, y: 0.5 })
    this.view.owner = this
    this.view.program = COVERAGE
    this.view.onPixels = true
    this.size = fontSize
    this.text = text
  }

  get text() {
    return this.content
  }
  /** An absent text shows as "null", so that it is seen. */
  set text(value: string) {
    const text = String(value ?? null)
    if (text === this.content && this.lines.length) return
    this.content = text
    this.layOut()
  }

  get fontSize() {
    return this.size
  }
  set fontSize(value: number) {
    if (value === this.size) return
    this.size = value
    this.layOut()
  }

  /** The system's Chinese fonts stand in for letters that the named font lacks. */
  get fontName() {
    return this.faceName
  }
  set fontName(value: string) {
    if (value === this.faceName) return
    this.faceName = value
    this.face = Typeface.of(value)
    this.layOut()
  }

  /** A fixed box; 0 leaves that side to the text. */
  setDimensions(width: number, height: number) {
    if (width === this.areaWidth && height === this.areaHeight) return
    this.areaWidth = width
    this.areaHeight = height
    this.layOut()
  }

  get horizontalAlignment() {
    return this.alignX
  }
  set horizontalAlignment(value: Alignment) {
    this.alignX = value
    this.rewrite()
  }

  get verticalAlignment() {
    return this.alignY
  }
  set verticalAlignment(value: Alignment) {
    this.alignY = value
    this.rewrite()
  }

  setShadow(color: Readonly<Color>, x: number, y: number) {
    this.shadow = { color, x, y }
    this.rewrite()
  }

  clearShadow() {
    this.shadow = null
    this.rewrite()
  }

  /** Called when the label is about to be drawn: places the letters if anything changed since. */
  write() {
    if (this.generation === glyphs.generation) return
    // The atlas may be full half way and start anew; then once more from the beginning.
    for (let tries = 0; tries < 2 && this.generation !== glyphs.generation; tries++) {
      this.generation = glyphs.generation
      this.placeLetters(glyphs)
    }
    glyphs.upload()
    this.onColorChange()
  }

  protected override onColorChange() {
    this.view.setColor(packColor(this.color, this.opacity), this.shadowPatches)
    if (this.shadow) this.view.setColor(packColor(this.shadow.color, this.opacity), 0, this.shadowPatches)
  }

  private layOut() {
    this.lines = breakLines(this.content, this.face, this.size, this.areaWidth)
    let width = 0
    for (const line of this.lines) width = Math.max(width, line.width)
    this.setContentSize(this.areaWidth || width, this.areaHeight || this.textHeight)
    this.rewrite()
  }

  private get textHeight() {
    return this.lines.length * this.size * LINE_HEIGHT
  }

  private rewrite() {
    this.generation = 0
    this.view.touch()
  }

  private placeLetters(atlas: GlyphAtlas) {
    const letters = this.lines.reduce((sum, line) => sum + line.letters.length, 0)
    this.view.reset(atlas.texture, this.shadow ? letters * 2 : letters)
    this.shadowPatches = 0
    if (this.shadow) this.shadowPatches = this.placeText(atlas, this.shadow.x, this.shadow.y)
    this.placeText(atlas, 0, 0)
  }

  /** Letters stand on whole pixels from the label's corner, so that they keep their distances while it moves. */
  private placeText(atlas: GlyphAtlas, shiftX: number, shiftY: number) {
    const { scale } = atlas
    const lineHeight = this.size * LINE_HEIGHT
    const top = this.height - ((this.height - this.textHeight) * this.alignY) / 2
    let patches = 0
    this.lines.forEach((line, index) => {
      const y = Math.round((top - (index + 1) * lineHeight + this.size * BASELINE + shiftY) * scale)
      let pen = ((this.width - line.width) * this.alignX) / 2 + shiftX
      for (const letter of line.letters) {
        const glyph = atlas.find(letter, this.face, this.size * scale)
        const x = Math.round(pen * scale)
        pen += this.face.widthOf(letter) * this.size
        if (!glyph) continue
        patches++
        const { u0, v0, u1, v1 } = glyph
        this.view.addRect(
          (x + glyph.left) / scale,
          (y + glyph.bottom) / scale,
          (x + glyph.right) / scale,
          (y + glyph.top) / scale,
          u0,
          v0,
          u1,
          v1,
          0,
        )
      }
    })
    return patches
  }
}
