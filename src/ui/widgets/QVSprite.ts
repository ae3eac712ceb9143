import { Sprite } from '../../engine/Sprite'
import { asWidget } from './asWidget'
import type { TouchCallback } from './QVMouse'

/** A picture in its original size. Many buttons are sprites with a listener. */
export class QVSprite extends asWidget(Sprite) {
  /** Shows a frame of an atlas by its name, such as "btn/ui_closeBtn2.png". */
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
