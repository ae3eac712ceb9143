import type { TextField } from './TextField'

/** Lets the player type into a text field. In Node.js there is none: tests call the field's `write`. */
export interface Keyboard {
  open(field: TextField): void
  /** Called when the game changes the text of the field that is being edited. */
  refresh(field: TextField): void
  close(field: TextField): void
}

export const noKeyboard: Keyboard = { open() {}, refresh() {}, close() {} }
