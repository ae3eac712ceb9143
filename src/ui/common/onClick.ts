import { facade } from '../../core/roots'
import type { TouchCallback } from '../widgets/QVMouse'

export interface Clickable {
  addListener(target: unknown, clickCB: TouchCallback<this>): void
  addListenerInList(target: unknown, clickCB: TouchCallback<this>): void
}

/** The sound of a button, for touches that do not come through `onClick`. */
export function playClickSound() {
  const { soundManager } = facade
  soundManager.playSound(soundManager.BTN)
}

/** Turns a widget into a button with a click sound. */
export function onClick<W extends Clickable>(widget: W, callback: TouchCallback<W>, target: unknown) {
  widget.addListener(target, withClickSound(callback))
}

/** Like `onClick`, for a widget in a list: a finger that begins on the widget can still scroll the list. */
export function onClickInList<W extends Clickable>(widget: W, callback: TouchCallback<W>, target: unknown) {
  widget.addListenerInList(target, withClickSound(callback))
}

function withClickSound<W>(callback: TouchCallback<W>): TouchCallback<W> {
  return function (this: unknown, ...touch) {
    playClickSound()
    return callback.apply(this, touch)
  }
}
