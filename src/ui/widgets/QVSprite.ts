import { Sprite } from '../../engine/Sprite'
import { asWidget } from './asWidget'
import type { TouchCallback } from './QVMouse'

/** A picture at its own size; with a listener it is a button. */
export class QVSprite extends asWidget(Sprite) {
  /** By the frame's name, such as "btn/ui_closeBtn2.png". */
  setFrame(name: string) {
    this.setSpriteFrame(name)
  }

  addTouchEventListener(handler: TouchCallback<this>, target: unknown) {
    this.addListener(target, handler)
  }

  getMouseRect() {
    return { x: this.x, y: this.y, width: this.width, height: this.height }
  }
}
