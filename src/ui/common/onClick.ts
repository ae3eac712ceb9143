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

/** Makes a button of a widget: a click sounds and calls back. One inside a list leaves it to the finger to drag the list. */
export function onClick(widget: Clickable, callback: () => unknown, target: unknown, isInList = false) {
  const click = () => {
    facade.soundManager.playSound(facade.soundManager.BTN)
    callback.call(target)
  }
  widget.addListener(target, click, null, null, null, !isInList, isInList)
}
