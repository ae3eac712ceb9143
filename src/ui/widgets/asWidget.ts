import { EventDispatcher, type Listener } from '../../core/EventDispatcher'
import type { Tick } from '../../core/FrameTicker'
import type { DataOf, GameEvent } from '../../core/GameEvent'
import type { LoadPriority } from '../../core/LoadPriority'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { Belongings, type CountDownOptions, type Disposable, type Model, type TimeLabel } from './Belongings'
import { QVMouse, type TouchCallback } from './QVMouse'

// biome-ignore lint/suspicious/noExplicitAny: TypeScript requires it for mixins
type NodeClass = new (...args: any[]) => Node

/** Replaces the belongings of disposed widgets. Everything that is added to it is disposed at once. */
const DISPOSED_BELONGINGS = new Belongings({})
DISPOSED_BELONGINGS.dispose()

/**
 * Shadows the `dispose` of each widget's class, and lets only the first call through, even if subclasses override it.
 */
function disposeOnce(this: { isDisposed: boolean; dispose(): void }) {
  if (this.isDisposed) return
  this.isDisposed = true
  const { dispose } = Object.getPrototypeOf(this) as typeof this
  dispose.call(this)
}

/**
 * A mixin that makes a widget of an engine node. A widget exists until `dispose` is called, also without a parent. It
 * has events, receives touches, and disposes everything that was added through `own`, `follow` and similar methods.
 */
export function asWidget<Base extends NodeClass>(base: Base) {
  return class Widget extends base {
    /** True as soon as `dispose` was called. Callbacks that may arrive late should check it. */
    isDisposed = false
    /**
     * The `Belongings` that dispose this widget with its owner. If it is disposed before, it removes itself from them.
     */
    belongsTo: Belongings | null = null
    private belongings: Belongings | null = null
    private dispatcher: EventDispatcher | null = null
    private mouse: QVMouse | null = null
    private touchEnabled = true

    // biome-ignore lint/suspicious/noExplicitAny: as above
    constructor(...args: any[]) {
      super(...args)
      this.dispose = disposeOnce
      this.retain()
    }

    // ---- things that are disposed with the widget

    /** Disposes something together with this widget. It need not be a child. */
    own<T extends Disposable>(thing: T) {
      return this.getBelongings().own(thing)
    }

    /** Adds a child that is disposed together with this widget. */
    addOwn<T extends Node & Disposable>(widget: T, zOrder?: number) {
      this.addChild(widget, zOrder)
      return this.own(widget)
    }

    /** Disposes something early and returns null, for use as in `this.glow = this.drop(this.glow)`. */
    drop(thing: Disposable | null | undefined) {
      return this.getBelongings().drop(thing)
    }

    /** Listens to an event. The handler is called on the widget and receives the event's data. */
    follow<Code extends number>(model: Model, event: Code, handler: (data: DataOf<Code>) => unknown) {
      return this.getBelongings().follow(model, event, handler)
    }

    eachFrame(handler: Tick) {
      return this.getBelongings().eachFrame(handler)
    }

    afterFrames(frames: number, handler: () => unknown) {
      return this.getBelongings().afterFrames(frames, handler)
    }

    /** Loads a picture file into an image and replaces the previous one. The callback also runs if loading fails. */
    showPicture(image: PictureHolder, path: string, callback?: () => unknown, priority?: LoadPriority) {
      this.getBelongings().showPicture(image, path, callback, priority)
    }

    /** Shows a countdown in a label. It replaces a countdown that already runs there. */
    countDown(label: TimeLabel | null, seconds: number, options?: CountDownOptions) {
      return this.getBelongings().countDown(label, seconds, options)
    }

    private getBelongings() {
      this.belongings ??= new Belongings(this)
      return this.belongings
    }

    // ---- touches and events

    /** Touches on a disabled widget go to the widgets below it. */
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

    /** Sets the listener for touches. A widget has only one, so later calls have no effect. */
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

    /**
     * Listens to clicks on a widget in a list. The list can still be scrolled when the finger begins on the widget: that
     * is no click.
     */
    addListenerInList(target: unknown, clickCB: TouchCallback<this>) {
      this.addListener(target, clickCB, null, null, null, false, true)
    }

    /** Stops touches on this widget, so that they do not reach the widgets below it. */
    blockTouches() {
      this.addListener(this, null, () => {})
    }

    /** Only the first call has an effect, even if the second comes from inside the first, see `disposeOnce`. */
    dispose() {
      this.dispatcher?.dispose()
      this.dispatcher = null
      this.mouse?.dispose()
      this.mouse = null
      this.belongings?.dispose()
      this.belongings = DISPOSED_BELONGINGS
      this.disposeOwn()
      this.belongsTo?.forget(this)
      facade.displayFactory.release(this)
    }

    /** A hook for subclasses, which runs after all listeners and belongings are gone. */
    protected disposeOwn() {}
  }
}
