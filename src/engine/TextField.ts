import type { Color } from './geometry'
import { Label } from './Label'
import { Node } from './Node'

type Callback = () => void

const PLACE_HOLDER: Readonly<Color> = { r: 150, g: 150, b: 150 }

/** One line that the player writes. */
export class TextField extends Node {
  onAttach: Callback | null = null
  onDetach: Callback | null = null
  onInsert: Callback | null = null
  onDelete: Callback | null = null

  private readonly label = new Label()
  private value = ''
  private hint = ''
  private limit = 0
  private secret = false
  private attached = false

  constructor() {
    super(undefined, { x: 0.5, y: 0.5 })
    this.label.setAnchorPoint(0, 0.5)
    this.addChild(this.label)
  }

  get text() {
    return this.value
  }
  set text(value: string) {
    const text = String(value ?? 'null')
    this.value = this.limit > 0 ? Array.from(text).slice(0, this.limit).join('') : text
    this.refresh()
  }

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
    this.text = this.value
  }

  get fontSize() {
    return this.label.fontSize
  }
  set fontSize(value: number) {
    this.label.fontSize = value
  }

  get fontName() {
    return this.label.fontName
  }
  set fontName(value: string) {
    this.label.fontName = value
  }

  get isPassword() {
    return this.secret
  }
  set isPassword(value: boolean) {
    this.secret = value
    this.refresh()
  }

  get isAttached() {
    return this.attached
  }

  /** Takes the keyboard. */
  attach() {
    if (this.attached) return
    this.attached = true
    this.onAttach?.()
  }

  detach() {
    if (!this.attached) return
    this.attached = false
    this.onDetach?.()
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.label.setPosition(0, height / 2)
  }

  protected override onColorChange() {
    this.refresh()
  }

  private refresh() {
    this.label.text = this.value === '' ? this.hint : this.secret ? '●'.repeat(this.value.length) : this.value
    this.label.color = this.value === '' ? PLACE_HOLDER : this.color
    this.label.opacity = this.opacity
  }
}
