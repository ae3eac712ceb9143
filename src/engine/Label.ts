import { Container, Text } from 'pixi.js'
import type { Color } from './geometry'
import { Node } from './Node'
import { Typeface } from './Typeface'
import { breakLines, type TextLine } from './textLayout'

/** Chinese letters fill their square; this leaves the room above and below that a reader needs. */
const LINE_HEIGHT = 1.25

/** Left or top, centre, right or bottom. */
export type Alignment = 0 | 1 | 2

/** A text in a font of the system. Its size can be read right after a change. */
export class Label extends Node {
  private textValue = ''
  private size = 20
  private face = Typeface.of('')
  private faceName = ''
  private areaWidth = 0
  private areaHeight = 0
  private alignX: Alignment = 0
  private alignY: Alignment = 0
  private lines: TextLine[] = []
  private readonly picture = new Text({ text: '' })

  constructor(text = '', fontSize = 20) {
    super(new Container(), { x: 0.5, y: 0.5 })
    this.picture.scale.y = -1
    this.view.addChild(this.picture)
    this.size = fontSize
    this.text = text
  }

  get text() {
    return this.textValue
  }
  set text(value: string) {
    const text = value === null || value === undefined ? 'null' : String(value)
    this.textValue = text
    this.layOut()
  }

  get fontSize() {
    return this.size
  }
  set fontSize(value: number) {
    this.size = value
    this.layOut()
  }

  get fontName() {
    return this.faceName
  }
  set fontName(value: string) {
    this.faceName = value
    this.face = Typeface.of(value)
    this.layOut()
  }

  /** A fixed box; 0 leaves that side to the text. */
  setDimensions(width: number, height: number) {
    this.areaWidth = width
    this.areaHeight = height
    this.layOut()
  }

  get horizontalAlignment() {
    return this.alignX
  }
  set horizontalAlignment(value: Alignment) {
    this.alignX = value
    this.layOut()
  }

  get verticalAlignment() {
    return this.alignY
  }
  set verticalAlignment(value: Alignment) {
    this.alignY = value
    this.layOut()
  }

  setShadow(color: Readonly<Color>, x: number, y: number) {
    this.picture.style.dropShadow = {
      alpha: 1,
      angle: Math.atan2(-y, x),
      blur: 0,
      color: (color.r << 16) | (color.g << 8) | color.b,
      distance: Math.hypot(x, y),
    }
  }

  clearShadow() {
    this.picture.style.dropShadow = false
  }

  protected override onColorChange() {
    const { r, g, b } = this.color
    this.picture.tint = (r << 16) | (g << 8) | b
    this.picture.alpha = this.opacity / 255
  }

  private layOut() {
    this.lines = breakLines(this.textValue, this.face, this.size, this.areaWidth)
    const lineHeight = this.size * LINE_HEIGHT
    const textWidth = Math.max(0, ...this.lines.map(line => line.width))
    const width = this.areaWidth || textWidth
    const height = this.areaHeight || this.lines.length * lineHeight
    this.picture.text = this.lines.map(line => line.letters.join('')).join('\n')
    this.picture.style.fontFamily = this.face.family
    this.picture.style.fontSize = this.size
    this.picture.style.lineHeight = lineHeight
    this.picture.style.fill = 0xffffff
    this.picture.style.align = (['left', 'center', 'right'] as const)[this.alignX]
    const free = height - this.lines.length * lineHeight
    this.picture.position.set(((width - textWidth) * this.alignX) / 2, height - (free * this.alignY) / 2)
    this.setContentSize(width, height)
  }
}
