import { facade } from '../../core/roots'

export interface Clickable {
  addListener(target: unknown, clickCB: () => unknown): void
  addListenerInList(target: unknown, clickCB: () => unknown): void
}

/** Turns a widget into a button with a click sound. */
export function onClick(widget: Clickable, callback: () => unknown, target: unknown) {
  widget.addListener(target, withClickSound(callback, target))
}

/** Like `onClick`, for a widget in a list: a finger that begins on the widget can still scroll the list. */
export function onClickInList(widget: Clickable, callback: () => unknown, target: unknown) {
  widget.addListenerInList(target, withClickSound(callback, target))
}

function withClickSound(callback: () => unknown, target: unknown) {
  return () => {
    facade.soundManager.playSound(facade.soundManager.BTN)
    callback.call(target)
  }
}
