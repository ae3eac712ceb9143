import { Label } from '../../engine/Label'
import { asWidget } from './asWidget'
import { inkFor } from './inkFor'
import type { TouchCallback } from './QVMouse'

/** A text. */
export class QVLabel extends asWidget(Label) {
  private enabled = true
  private mayListen = false

  /** Only lets `addTouchEventListener` work; a label that listens cannot be switched off. */
  override setTouchEnabled(value: boolean) {
    this.mayListen = value
  }

  /** Target and handler stand the other way round than with pictures. */
  addTouchEventListener(target: unknown, handler: TouchCallback<this>) {
    if (this.mayListen) this.addListener(target, handler)
  }

  /** A label that is switched off is hidden. */
  setEnabled(value: boolean) {
    if (value === this.enabled) return
    this.enabled = value
    this.visible = value
  }

  protected override getInk() {
    return inkFor(this.color)
  }
}
