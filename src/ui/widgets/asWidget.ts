import { EventDispatcher, type Listener } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { QVMouse, type TouchCallback } from './QVMouse'

// biome-ignore lint/suspicious/noExplicitAny: the language asks for it where the class to extend is not known yet
type NodeClass = new (...args: any[]) => Node

/**
 * Makes a widget of one of the engine's nodes: it stays whole until its `dispose`, also off its parent, has events
 * of its own and hears fingers.
 */
export function asWidget<Base extends NodeClass>(base: Base) {
  return class Widget extends base {
    private dispatcher: EventDispatcher | null = null
    private mouse: QVMouse | null = null
    private touchEnabled = true

    // biome-ignore lint/suspicious/noExplicitAny: as above
    constructor(...args: any[]) {
      super(...args)
      this.retain()
    }

    /** A widget that is switched off leaves its touches to what lies below it. */
    setTouchEnabled(value: boolean) {
      this.touchEnabled = value
    }

    isTouchEnabled() {
      return this.touchEnabled
    }

    addEventListener<Code extends number>(type: Code, listener: Listener<Code>, target: unknown) {
      this.dispatcher ??= new EventDispatcher()
      this.dispatcher.addEventListener(type, listener, target)
    }

    removeEventListener<Code extends number>(type: Code, listener: Listener<Code>, target: unknown) {
      this.dispatcher?.removeEventListener(type, listener, target)
    }

    dispatchEvent(event: GameEvent) {
      this.dispatcher?.dispatchEvent(event)
    }

    /** The first call counts; later ones change nothing. */
    addListener(
      target: unknown,
      clickCB?: TouchCallback<this> | null,
      downCB?: TouchCallback<this> | null,
      upCB?: TouchCallback<this> | null,
      moveCB?: TouchCallback<this> | null,
      isSwallow?: boolean,
      ignoreUpWhenMove?: boolean,
    ) {
      this.mouse ??= new QVMouse(this, target, clickCB, downCB, upCB, moveCB, isSwallow, ignoreUpWhenMove)
    }

    /** Keeps the touches on this widget from what lies below it. */
    blockTouches() {
      this.addListener(this, () => {})
    }

    /** The widget's end; a second call does nothing. */
    dispose() {
      this.dispatcher?.dispose()
      this.dispatcher = null
      this.mouse?.dispose()
      this.mouse = null
      this.disposeOwn()
      facade.displayFactory.release(this)
    }

    /** What ends with the widget, once nobody hears it any more. */
    protected disposeOwn() {}
  }
}
