import { ImageView } from '../../engine/ImageView'
import { asWidget } from './asWidget'
import type { TouchCallback } from './QVMouse'

/** A picture of any size, whose corners may keep their shape. */
export class QVImageView extends asWidget(ImageView) {
  /** By the frame's name, such as "board/ui_board6.png". */
  setFrame(name: string) {
    this.setSpriteFrame(name)
  }

  addTouchEventListener(handler: TouchCallback<this>, target: unknown) {
    this.addListener(target, handler)
  }
}
