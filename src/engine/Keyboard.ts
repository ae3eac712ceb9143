import type { TextField } from './TextField'

/** What a player writes with. Without a screen there is none, and a test calls the field's `write`. */
export interface Keyboard {
  open(field: TextField): void
  /** The game gave the field another text while it was edited. */
  refresh(field: TextField): void
  close(field: TextField): void
}

export const noKeyboard: Keyboard = { open() {}, refresh() {}, close() {} }
