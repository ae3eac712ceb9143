import { ImageView } from '../../engine/ImageView'
import { asWidget } from './asWidget'
import type { TouchCallback } from './QVMouse'

/** A picture that can be stretched to any size, optionally as a nine-slice. */
export class QVImageView extends asWidget(ImageView) {
  /** Shows a frame of an atlas by its name, such as "board/ui_board6.png". */
  setFrame(name: string) {
    this.setSpriteFrame(name)
  }

  addTouchEventListener(handler: TouchCallback<this>, target: unknown) {
    this.addListener(target, handler)
  }
}
