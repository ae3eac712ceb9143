import { Label } from '../../engine/Label'
import { asWidget } from './asWidget'
import type { TouchCallback } from './QVMouse'
import { toReadableColor } from './toReadableColor'

/** A text label. */
export class QVLabel extends asWidget(Label) {
  private enabled = true
  private canListen = false

  /** Must be called before `addTouchEventListener`. It does not switch off a label that already listens. */
  override setTouchEnabled(value: boolean) {
    this.canListen = value
  }

  /** The order of target and handler is the reverse of that in `QVSprite` and `QVImageView`. */
  addTouchEventListener(target: unknown, handler: TouchCallback<this>) {
    if (this.canListen) this.addListener(target, handler)
  }

  /** A disabled label is hidden. */
  setEnabled(value: boolean) {
    if (value === this.enabled) return
    this.enabled = value
    this.visible = value
  }

  protected override getTextColor() {
    return toReadableColor(this.color)
  }
}
