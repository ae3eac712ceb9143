import { engine } from './engine'
import type { Keyboard } from './Keyboard'
import type { Stage } from './Stage'
import type { TextField } from './TextField'
import { Typeface } from './Typeface'

/** The key code of every key that belongs to a composition, as when Chinese is typed. */
const COMPOSING_KEY = 229

/** Lays an HTML input over the text field that is being edited, so that all input methods of the device work. */
export class InputOverlay implements Keyboard {
  field: TextField | null = null
  private readonly input = makeInput()

  constructor(private readonly stage: Stage) {
    this.input.addEventListener('input', event => this.onInput(event as InputEvent))
    this.input.addEventListener('compositionend', () => this.applyText())
    this.input.addEventListener('blur', () => this.field?.detach())
    this.input.addEventListener('keydown', event => this.onKeyDown(event))
  }

  open(field: TextField) {
    const previous = this.field
    this.field = field
    previous?.detach()
    this.input.type = field.isPassword ? 'password' : 'text'
    this.input.placeholder = field.placeHolder
    this.input.value = field.text
    this.stage.element.append(this.input)
    this.followField()
    this.input.focus({ preventScroll: true })
  }

  refresh(field: TextField) {
    if (field === this.field && this.input.value !== field.text) this.input.value = field.text
  }

  close(field: TextField) {
    if (field !== this.field) return
    this.field = null
    this.input.remove()
    this.stage.keepAboveKeyboard()
  }

  /** Called every frame, since the field may have moved. Closes the keyboard when the field is no longer shown. */
  followField() {
    const { field } = this
    if (!field) return
    const isOnScreen = field.getRoot() === engine.scene && field.isShown()
    if (!isOnScreen) {
      field.detach()
      return
    }
    const pixelsPerPoint = this.stage.element.clientHeight / engine.windowSize.height
    const { a: scaleX, d: scaleY, tx: left, ty: bottom } = field.getSceneTransform()
    const { r, g, b } = field.color
    Object.assign(this.input.style, {
      left: `${left * pixelsPerPoint}px`,
      bottom: `${bottom * pixelsPerPoint}px`,
      width: `${field.width * scaleX * pixelsPerPoint}px`,
      height: `${field.height * scaleY * pixelsPerPoint}px`,
      color: `rgb(${r}, ${g}, ${b})`,
      font: `${field.fontSize * scaleY * pixelsPerPoint}px ${Typeface.of(field.fontName).family}`,
    })
    this.stage.keepAboveKeyboard(this.input)
  }

  /** Waits for the end of a composition. If the player touches the screen before, `PointerInput` applies the text. */
  private onInput({ isComposing }: InputEvent) {
    if (!isComposing) this.applyText()
  }

  private onKeyDown(event: KeyboardEvent) {
    const isComposing = event.isComposing || event.keyCode === COMPOSING_KEY
    if (event.key === 'Enter' && !isComposing) this.field?.detach()
  }

  /** Copies the text of the HTML input into the field. */
  applyText() {
    const { field } = this
    if (!field) return
    field.write(this.input.value)
    // The HTML input must show the text as the field has kept it, which may be cut to the maximum length.
    this.refresh(field)
  }
}

function makeInput() {
  const input = document.createElement('input')
  Object.assign(input.style, {
    position: 'absolute',
    boxSizing: 'border-box',
    margin: '0',
    padding: '0',
    border: 'none',
    outline: 'none',
    background: 'transparent',
  })
  input.autocomplete = 'off'
  // Names must arrive exactly as the player typed them.
  input.autocapitalize = 'off'
  input.setAttribute('autocorrect', 'off')
  input.spellcheck = false
  input.enterKeyHint = 'done'
  return input
}
