import { engine } from './engine'
import type { Keyboard } from './Keyboard'
import type { Stage } from './Stage'
import type { TextField } from './TextField'
import { Typeface } from './Typeface'

/** What the keyboard tells of a key that belongs to the word which it is composing. */
const COMPOSING_KEY = 229

/** Lays a real input of the browser over the field that is written in, so that every way of writing works. */
export class InputOverlay implements Keyboard {
  field: TextField | null = null
  private readonly input = document.createElement('input')

  constructor(private readonly stage: Stage) {
    Object.assign(this.input.style, {
      position: 'absolute',
      boxSizing: 'border-box',
      margin: '0',
      padding: '0',
      border: 'none',
      outline: 'none',
      background: 'transparent',
    })
    this.input.autocomplete = 'off'
    // A name is taken as it was written.
    this.input.autocapitalize = 'off'
    this.input.setAttribute('autocorrect', 'off')
    this.input.spellcheck = false
    this.input.enterKeyHint = 'done'
    this.input.addEventListener('input', event => this.onInput(event as InputEvent))
    this.input.addEventListener('compositionend', () => this.take())
    this.input.addEventListener('blur', () => this.field?.detach())
    this.input.addEventListener('keydown', event => {
      const isComposing = event.isComposing || event.keyCode === COMPOSING_KEY
      if (event.key === 'Enter' && !isComposing) this.field?.detach()
    })
  }

  open(field: TextField) {
    const before = this.field
    this.field = field
    before?.detach()
    this.input.type = field.isPassword ? 'password' : 'text'
    this.input.placeholder = field.placeHolder
    this.input.value = field.text
    this.stage.element.append(this.input)
    this.place()
    this.input.focus({ preventScroll: true })
  }

  refresh(field: TextField) {
    if (field === this.field && this.input.value !== field.text) this.input.value = field.text
  }

  close(field: TextField) {
    if (field !== this.field) return
    this.field = null
    this.input.remove()
    this.stage.keepInSight()
  }

  /** Called with every picture: the field may have moved, or left. */
  place() {
    const { field } = this
    if (!field) return
    if (field.getRoot() !== engine.scene || !field.isShown()) {
      field.detach()
      return
    }
    const scale = this.stage.element.clientHeight / engine.windowSize.height
    const { a, d, tx, ty } = field.getSceneTransform()
    const { r, g, b } = field.color
    Object.assign(this.input.style, {
      left: `${tx * scale}px`,
      bottom: `${ty * scale}px`,
      width: `${field.width * a * scale}px`,
      height: `${field.height * d * scale}px`,
      color: `rgb(${r}, ${g}, ${b})`,
      font: `${field.fontSize * d * scale}px ${Typeface.of(field.fontName).family}`,
    })
    this.stage.keepInSight(this.input)
  }

  /** Letters that are still being composed are nobody's business until a finger presses something. */
  private onInput({ isComposing }: InputEvent) {
    if (!isComposing) this.take()
  }

  /** What the player reads in the field is what he has written. */
  take() {
    const { field } = this
    if (!field) return
    field.write(this.input.value)
    // What was too long is gone from the field.
    this.refresh(field)
  }
}
