import { engine } from './engine'
import type { Color, Point } from './geometry'
import { Label } from './Label'
import { Node } from './Node'
import { Typeface } from './Typeface'
import { splitLetters } from './textLayout'
import { measureMiss, type TouchListener } from './touch'

type Callback = () => void

const PLACE_HOLDER_COLOR: Readonly<Color> = { r: 150, g: 150, b: 150 }

/**
 * A line of text that the player can edit. A touch opens the keyboard, which stays open when the field moves to another
 * parent, and closes when the field disappears from the screen.
 */
export class TextField extends Node {
  /** The keyboard was opened for this field. */
  onAttach: Callback | null = null
  /** The keyboard was closed. */
  onDetach: Callback | null = null
  /** The player made the text longer. */
  onInsert: Callback | null = null
  /** The player made the text shorter. */
  onDelete: Callback | null = null

  private readonly label = new Label()
  private content = ''
  private hint = ''
  private maxLetterCount = 0
  private hidesText = false
  private passwordMark = '●'
  private hasKeyboard = false
  private readonly touchListener: TouchListener = {
    swallow: true,
    hitOn: point => this.isVisibleAt(point),
    getMissDistance: point => (this.isShown() ? this.getMissDistance(point) : Number.POSITIVE_INFINITY),
    began: ({ point, nearMiss }) => {
      const isMeant = nearMiss === this.touchListener || this.isVisibleAt(point)
      return isMeant && this.isTouchEnabled()
    },
    ended: ({ point }) => {
      const isNear = this.getMissDistance(point) < Number.POSITIVE_INFINITY
      if (isNear && this.isTouchEnabled()) this.attach()
    },
  }

  constructor() {
    super(undefined, { x: 0.5, y: 0.5 })
    this.label.setAnchorPoint(0, 0.5)
    this.addChild(this.label)
    engine.touches.listen(this, this.touchListener)
    this.refresh()
  }

  get text() {
    return this.content
  }
  /** A missing text shows as "null", so that the mistake is noticed. */
  set text(value: string) {
    this.content = this.cutToMaxLength(String(value ?? null))
    this.refresh()
    if (this.hasKeyboard) engine.keyboard.refresh(this)
  }

  /** Shown while there is no text. */
  get placeHolder() {
    return this.hint
  }
  set placeHolder(value: string) {
    this.hint = value
    this.refresh()
  }

  /** The greatest number of letters, or 0 for no limit. */
  get maxLength() {
    return this.maxLetterCount
  }
  set maxLength(value: number) {
    this.maxLetterCount = value
    this.text = this.content
  }

  get fontSize() {
    return this.label.fontSize
  }
  set fontSize(value: number) {
    this.label.fontSize = value
    this.refresh()
  }

  get fontName() {
    return this.label.fontName
  }
  set fontName(value: string) {
    this.label.fontName = value
    this.refresh()
  }

  get isPassword() {
    return this.hidesText
  }
  set isPassword(value: boolean) {
    this.hidesText = value
    this.refresh()
  }

  /** Shown for each letter of a password. */
  get passwordText() {
    return this.passwordMark
  }
  set passwordText(value: string) {
    this.passwordMark = value
    this.refresh()
  }

  /** Whether the keyboard is open for this field. */
  get isAttached() {
    return this.hasKeyboard
  }

  isTouchEnabled() {
    return true
  }

  /** Opens the keyboard. Browsers allow this only while they handle a touch. */
  attach() {
    if (this.hasKeyboard) return
    this.hasKeyboard = true
    this.refresh()
    engine.keyboard.open(this)
    this.onAttach?.()
  }

  detach() {
    if (!this.hasKeyboard) return
    this.hasKeyboard = false
    engine.keyboard.close(this)
    this.refresh()
    this.onDetach?.()
  }

  /** Called when the player edits the text. */
  write(text: string) {
    const before = this.content.length
    this.text = text
    if (this.content.length > before) this.onInsert?.()
    else if (this.content.length < before) this.onDelete?.()
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.label.setPosition(0, height / 2)
    this.refresh()
  }

  protected override onColorChange() {
    this.refresh()
  }

  protected override onReleased() {
    this.detach()
    engine.touches.unlisten(this, this.touchListener)
  }

  /** How far a touch misses the field; infinity if it is no near miss. */
  private getMissDistance(point: Readonly<Point>) {
    return measureMiss(point, this.getSceneBox())
  }

  private cutToMaxLength(text: string) {
    if (this.maxLetterCount === 0 || text.length <= this.maxLetterCount) return text
    return splitLetters(text).slice(0, this.maxLetterCount).join('')
  }

  /** The beginning of the text, as far as it fits into the field. */
  private cutToWidth(text: string) {
    if (this.width === 0) return text
    const face = Typeface.of(this.fontName)
    const letters = splitLetters(text)
    let textWidth = 0
    const firstHidden = letters.findIndex(letter => {
      textWidth += face.widthOf(letter) * this.fontSize
      return textWidth > this.width
    })
    return firstHidden < 0 ? text : letters.slice(0, firstHidden).join('')
  }

  private refresh() {
    const { label } = this
    label.text = this.cutToWidth(this.getShownText())
    label.color = this.content === '' ? PLACE_HOLDER_COLOR : this.color
    label.opacity = this.opacity
    // While the player types, the keyboard shows the text.
    label.visible = !this.hasKeyboard
  }

  private getShownText() {
    if (this.content === '') return this.hint
    return this.hidesText ? this.passwordMark.repeat(this.content.length) : this.content
  }
}
