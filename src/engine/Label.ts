import type { Color } from './geometry'
import { Node } from './Node'
import { packColor } from './Picture'
import { Typeface } from './Typeface'
import { breakLines } from './textLayout'
import { LINE_HEIGHT, Writing } from './Writing'

/** Left or top, centre, right or bottom. */
export type Alignment = 0 | 1 | 2

/**
 * A text in a font of the system. Its size can be read right after a change. In a box with room for one line a long
 * text is written smaller instead of breaking.
 */
export class Label extends Node {
  declare readonly view: Writing

  private content: string | null = null
  private faceName = ''
  private size: number
  private areaWidth = 0
  private areaHeight = 0
  private shadowColor: Readonly<Color> | null = null

  constructor(text = '', fontSize = 20) {
    super(new Writing(), { x: 0.5, y: 0.5 })
    this.size = fontSize
    this.text = text
  }

  get text() {
    return this.content ?? ''
  }
  /** An absent text shows as "null", so that it is seen. */
  set text(value: string) {
    const text = String(value ?? null)
    if (text === this.content) return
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
    this.view.face = Typeface.of(value)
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
    return this.view.alignX as Alignment
  }
  set horizontalAlignment(value: Alignment) {
    this.view.alignX = value
    this.view.touch()
  }

  get verticalAlignment() {
    return this.view.alignY as Alignment
  }
  set verticalAlignment(value: Alignment) {
    this.view.alignY = value
    this.view.touch()
  }

  /** With a rim it shows on all sides, so that the text is read on any ground. */
  setShadow(color: Readonly<Color>, x: number, y: number, rim = 0) {
    this.shadowColor = color
    this.view.shadow = { x, y, rim, ink: packColor(color, this.opacity) }
    this.view.touch()
  }

  /** What the letters are written with. */
  protected getInk(): Readonly<Color> {
    return this.color
  }

  protected override onColorChange() {
    this.view.setInk(
      packColor(this.getInk(), this.opacity),
      this.shadowColor ? packColor(this.shadowColor, this.opacity) : 0,
    )
  }

  private layOut() {
    const { view } = this
    const isOneLine = this.areaHeight > 0 && this.areaHeight < 2 * this.size * LINE_HEIGHT
    view.size = isOneLine && this.areaWidth > 0 ? this.fitLine() : this.size
    view.lines = breakLines(this.text, view.face, view.size, isOneLine ? 0 : this.areaWidth)
    const width = this.areaWidth || Math.max(...view.lines.map(line => line.width))
    const height = this.areaHeight || view.lines.length * view.size * LINE_HEIGHT
    this.setContentSize(width, height)
    view.box = { width, height }
    view.touch()
  }

  /** The font size with which the text fits into the width of its box. */
  private fitLine() {
    const widths = breakLines(this.text, this.view.face, this.size, 0).map(line => line.width)
    return this.size * Math.min(1, this.areaWidth / Math.max(1, ...widths))
  }
}
