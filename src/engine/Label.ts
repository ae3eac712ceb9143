import { packColor } from './Drawing'
import type { Color } from './geometry'
import { Node } from './Node'
import { LINE_HEIGHT, TextDrawing } from './TextDrawing'
import { Typeface } from './Typeface'
import { breakLines } from './textLayout'

/** 0 is left or top, 1 the centre, 2 right or bottom. */
export type Alignment = 0 | 1 | 2

/**
 * A text in a system font. Its size is up to date right after each change. In a box that has room for only one line, a
 * long text gets a smaller font instead of a line break.
 */
export class Label extends Node {
  declare readonly view: TextDrawing

  private content: string | null = null
  private requestedFont = ''
  private size: number
  private fixedWidth = 0
  private fixedHeight = 0
  private shadowColor: Readonly<Color> | null = null

  constructor(text = '', fontSize = 20) {
    super(new TextDrawing(), { x: 0.5, y: 0.5 })
    this.size = fontSize
    this.text = text
  }

  get text() {
    return this.content ?? ''
  }
  /** A missing text shows as "null", so that the mistake is noticed. */
  set text(value: string) {
    const text = String(value ?? null)
    if (text === this.content) return
    this.content = text
    this.updateLayout()
  }

  get fontSize() {
    return this.size
  }
  set fontSize(value: number) {
    if (value === this.size) return
    this.size = value
    this.updateLayout()
  }

  /** Letters that this font lacks are drawn in a Chinese font of the system. */
  get fontName() {
    return this.requestedFont
  }
  set fontName(value: string) {
    if (value === this.requestedFont) return
    this.requestedFont = value
    this.view.face = Typeface.of(value)
    this.updateLayout()
  }

  /** Gives the label a fixed size. A side of 0 follows the text. */
  setDimensions(width: number, height: number) {
    if (width === this.fixedWidth && height === this.fixedHeight) return
    this.fixedWidth = width
    this.fixedHeight = height
    this.updateLayout()
  }

  get horizontalAlignment() {
    return this.view.alignX as Alignment
  }
  set horizontalAlignment(value: Alignment) {
    this.view.alignX = value
    this.view.invalidate()
  }

  get verticalAlignment() {
    return this.view.alignY as Alignment
  }
  set verticalAlignment(value: Alignment) {
    this.view.alignY = value
    this.view.invalidate()
  }

  /** An `outline`, in points, makes the shadow show on all sides, so that the text is legible on any background. */
  setShadow(color: Readonly<Color>, x: number, y: number, outline = 0) {
    this.shadowColor = color
    this.view.shadow = { x, y, outline, packedColor: packColor(color, this.opacity) }
    this.view.invalidate()
  }

  /** The colour of the letters. Subclasses may override it. */
  protected getTextColor(): Readonly<Color> {
    return this.color
  }

  protected override onColorChange() {
    const { shadowColor, opacity } = this
    const textColor = packColor(this.getTextColor(), opacity)
    this.view.setPackedColors(textColor, shadowColor ? packColor(shadowColor, opacity) : 0)
  }

  private updateLayout() {
    const { view, fixedWidth, fixedHeight } = this
    const isOneLine = fixedHeight > 0 && fixedHeight < 2 * this.size * LINE_HEIGHT
    const mustShrink = isOneLine && fixedWidth > 0
    const wrapWidth = isOneLine ? 0 : fixedWidth
    view.size = mustShrink ? this.findFittingSize() : this.size
    view.lines = breakLines(this.text, view.face, view.size, wrapWidth)
    const width = fixedWidth || Math.max(...view.lines.map(line => line.width))
    const height = fixedHeight || view.lines.length * view.size * LINE_HEIGHT
    this.setContentSize(width, height)
    view.box = { width, height }
    view.invalidate()
  }

  /** The font size with which the text fits into the width of its box. */
  private findFittingSize() {
    const widths = breakLines(this.text, this.view.face, this.size, 0).map(line => line.width)
    return this.size * Math.min(1, this.fixedWidth / Math.max(1, ...widths))
  }
}
