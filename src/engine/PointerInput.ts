import { engine } from './engine'
import type { InputOverlay } from './InputOverlay'
import type { Stage } from './Stage'
import type { TextField } from './TextField'

const LEFT_MOUSE_BUTTON = 0

/** Passes the touches and mouse presses on the canvas to the game, in coordinates of the design window. */
export class PointerInput {
  /** The text field that was being edited when a finger went down. */
  private readonly fieldByFinger = new Map<number, TextField | null>()

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly stage: Stage,
    private readonly overlay: InputOverlay,
  ) {
    canvas.addEventListener('pointerdown', event => this.onDown(event))
    canvas.addEventListener('pointermove', event => this.onMove(event))
    canvas.addEventListener('pointerup', event => this.onUp(event))
    canvas.addEventListener('pointercancel', event => this.onCancel(event))
    // Keeps the browser from closing the keyboard, opening its context menu and waiting for double clicks.
    for (const type of ['mousedown', 'touchstart', 'touchend', 'contextmenu']) {
      canvas.addEventListener(type, event => event.cancelable && event.preventDefault(), { passive: false })
    }
  }

  private onDown(event: PointerEvent) {
    if (event.pointerType === 'mouse' && event.button !== LEFT_MOUSE_BUTTON) return
    this.canvas.setPointerCapture(event.pointerId)
    this.fieldByFinger.set(event.pointerId, this.overlay.field)
    engine.touches.began(event.pointerId, this.toDesignPoint(event))
  }

  private onMove(event: PointerEvent) {
    engine.touches.moved(event.pointerId, this.toDesignPoint(event))
  }

  private onUp(event: PointerEvent) {
    this.overlay.applyText()
    engine.touches.ended(event.pointerId, this.toDesignPoint(event))
    // A touch beside the edited field closes the keyboard, unless it has just opened another field.
    const { field } = this.overlay
    if (field === this.fieldByFinger.get(event.pointerId)) field?.detach()
    this.fieldByFinger.delete(event.pointerId)
    // The audio output comes last, because opening it takes a moment.
    engine.audio.unlock()
  }

  private onCancel({ pointerId }: PointerEvent) {
    this.fieldByFinger.delete(pointerId)
    engine.touches.cancelled(pointerId)
  }

  private toDesignPoint({ clientX, clientY }: PointerEvent) {
    return this.stage.toDesignPoint(clientX, clientY)
  }
}
