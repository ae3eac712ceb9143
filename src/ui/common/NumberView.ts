import { ColorType } from '../../data/ColorType'
import { NameType } from '../../data/NameType'
import type { Color } from '../../engine/geometry'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/** Digit sets from this number on have no naming pattern. Their pictures are listed in `NameType.numberPathList`. */
const FIRST_SET_WITH_TABLE = 101
/** The gap between the digits of combat numbers, in points. It is negative, since these digits overlap. */
const COMBAT_DIGIT_INTERVAL = -6

/** Draws a number or short text with a picture for each character. The text grows away from its anchor point. */
export class NumberView extends QVNode {
  private readonly digits: QVSprite[] = []
  private content: string | null = null
  private digitSet = 0
  private digitColor: Readonly<Color> | null = null
  private digitGap = 0
  private totalWidth = 0

  constructor() {
    super()
    this.setAnchorPoint(0.5, 0.5)
  }

  /** Chooses the set of digit pictures. Must be called before the first number is set. */
  setType(type: number, color: Readonly<Color> | null = null, scale?: number) {
    this.digitSet = type
    this.digitColor = color
    if (scale !== undefined) this.setScale(scale)
    if (type >= FIRST_SET_WITH_TABLE) this.digitGap = COMBAT_DIGIT_INTERVAL
  }

  setNumber(value: number | string) {
    const content = String(value)
    if (content === this.content) return
    this.content = content
    const paths = Array.from(content, letter => this.getPath(letter)).filter(path => path !== '')
    for (const digit of this.digits.splice(paths.length)) digit.dispose()
    this.totalWidth = 0
    paths.forEach((path, i) => {
      const digit = this.digits[i] ?? this.addDigit()
      digit.setFrame(path)
      this.totalWidth += digit.width
    })
    this.setToPos()
  }

  setString(value: number | string) {
    this.setNumber(value)
  }

  // The same properties as a label has, so that both can be used in the same way

  get text() {
    return this.content ?? ''
  }
  set text(value: string) {
    this.setNumber(value)
  }

  override get color() {
    return this.digitColor ?? ColorType.white
  }
  override set color(value: Readonly<Color>) {
    this.setColor(value)
  }

  /** The sum of all picture widths. Combat numbers are narrower, since their digits overlap. */
  getTotalWidth() {
    return this.totalWidth
  }

  setColor(color: Readonly<Color> | null) {
    if (color === this.digitColor) return
    this.digitColor = color
    for (const digit of this.digits) digit.color = color ?? ColorType.white
  }

  /** The picture for a character, or an empty string if the set has none. */
  getPath(letter: string) {
    const named = NameType.numberPathList[this.digitSet]
    if (named) return named[letter] ?? ''
    const isDigit = letter >= '0' && letter <= '9'
    return isDigit && this.digitSet < FIRST_SET_WITH_TABLE
      ? `number/number${this.digitSet}_${letter}.png`
      : ''
  }

  /** Writes a number with at least two digits. */
  numberToDouble(value: number) {
    return String(value).padStart(2, '0')
  }

  override setAnchorPoint(x: number, y: number) {
    super.setAnchorPoint(x, y)
    this.setToPos()
  }

  /** Places the digits around the anchor point. */
  private setToPos() {
    const { x: anchorX, y: anchorY } = this.anchorPoint
    const height = this.digits[0]?.height ?? 0
    let x = -this.totalWidth * anchorX
    for (const digit of this.digits) {
      digit.setPosition(x + digit.width / 2, height / 2 - height * anchorY)
      x += digit.width + this.digitGap
    }
  }

  override dispose() {
    for (const digit of this.digits.splice(0)) digit.dispose()
    super.dispose()
  }

  private addDigit() {
    const digit = new QVSprite()
    if (this.digitColor) digit.color = this.digitColor
    this.digits.push(digit)
    this.addChild(digit)
    return digit
  }
}
