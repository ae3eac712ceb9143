import { engine } from './engine'
import type { Color } from './geometry'
import { Label } from './Label'
import { Node } from './Node'
import { Typeface } from './Typeface'
import { splitLetters } from './textLayout'
import { missBox, type TouchListener } from './touch'

type Callback = () => void

const PLACE_HOLDER: Readonly<Color> = { r: 150, g: 150, b: 150 }

/**
 * One line that the player writes: a touch opens the keyboard. The field keeps it while its node moves to another
 * parent, and gives it up when the node has left the screen.
 */
export class TextField extends Node {
  /** The keyboard came. */
  onAttach: Callback | null = null
  /** The keyboard went. */
  onDetach: Callback | null = null
  /** The player wrote something. */
  onInsert: Callback | null = null
  /** The player took something away. */
  onDelete: Callback | null = null

  private readonly label = new Label()
  private content = ''
  private hint = ''
  private limit = 0
  private secret = false
  private mask = '●'
  private attached = false
  private readonly finger: TouchListener = {
    swallow: true,
    hitOn: point => this.isSeenAt(point),
    missedBy: point => (this.isShown() ? missBox(point, this.getSceneBox()) : Number.POSITIVE_INFINITY),
    began: ({ point, meant }) => this.isTouchEnabled() && (meant === this.finger || this.isSeenAt(point)),
    ended: ({ point }) => {
      if (this.isTouchEnabled() && missBox(point, this.getSceneBox()) < Number.POSITIVE_INFINITY)
        this.attach()
    },
  }

  constructor() {
    super(undefined, { x: 0.5, y: 0.5 })
    this.label.setAnchorPoint(0, 0.5)
    this.addChild(this.label)
    engine.touches.listen(this, this.finger)
    this.refresh()
  }

  get text() {
    return this.content
  }
  /** An absent text shows as "null", so that it is seen. */
  set text(value: string) {
    this.content = this.shorten(String(value ?? null))
    this.refresh()
    if (this.attached) engine.keyboard.refresh(this)
  }

  /** Shown while there is no text. */
  get placeHolder() {
    return this.hint
  }
  set placeHolder(value: string) {
    this.hint = value
    this.refresh()
  }

  /** In letters; 0 for any number. */
  get maxLength() {
    return this.limit
  }
  set maxLength(value: number) {
    this.limit = value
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
    return this.secret
  }
  set isPassword(value: boolean) {
    this.secret = value
    this.refresh()
  }

  /** Shown for each letter of a password. */
  get passwordText() {
    return this.mask
  }
  set passwordText(value: string) {
    this.mask = value
    this.refresh()
  }

  /** Whether the player is writing here. */
  get isAttached() {
    return this.attached
  }

  isTouchEnabled() {
    return true
  }

  /** Takes the keyboard. A browser opens it only while it delivers a touch. */
  attach() {
    if (this.attached) return
    this.attached = true
    this.refresh()
    engine.keyboard.open(this)
    this.onAttach?.()
  }

  detach() {
    if (!this.attached) return
    this.attached = false
    engine.keyboard.close(this)
    this.refresh()
    this.onDetach?.()
  }

  /** What the player's keyboard made of the text. */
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

  protected override onGone() {
    this.detach()
    engine.touches.unlisten(this, this.finger)
  }

  private shorten(text: string) {
    if (this.limit === 0 || text.length <= this.limit) return text
    return splitLetters(text).slice(0, this.limit).join('')
  }

  /** The beginning, as far as the field has room. */
  private fit(text: string) {
    const face = Typeface.of(this.fontName)
    const letters = splitLetters(text)
    let room = this.width / this.fontSize
    const end = letters.findIndex(letter => {
      room -= face.widthOf(letter)
      return room < 0
    })
    return end < 0 || this.width === 0 ? text : letters.slice(0, end).join('')
  }

  /** While the player writes, the keyboard shows the text. */
  private refresh() {
    const { label, content } = this
    const isEmpty = content === ''
    label.text = this.fit(isEmpty ? this.hint : this.secret ? this.mask.repeat(content.length) : content)
    label.color = isEmpty ? PLACE_HOLDER : this.color
    label.opacity = this.opacity
    label.visible = !this.attached
  }
}
