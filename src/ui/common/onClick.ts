import { facade } from '../../core/roots'

export interface Clickable {
  addListener(
    target: unknown,
    clickCB?: () => unknown,
    downCB?: null,
    upCB?: null,
    moveCB?: null,
    isSwallow?: boolean,
    ignoreUpWhenMove?: boolean,
  ): void
}

/** Turns a widget into a button with a click sound. With `isInList` the list can be scrolled from the button. */
export function onClick(widget: Clickable, callback: () => unknown, target: unknown, isInList = false) {
  const click = () => {
    facade.soundManager.playSound(facade.soundManager.BTN)
    callback.call(target)
  }
  widget.addListener(target, click, null, null, null, !isInList, isInList)
}
