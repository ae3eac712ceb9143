import { EventDispatcher, type Listener } from '../../core/EventDispatcher'
import type { Tick } from '../../core/FrameTicker'
import type { DataOf, GameEvent } from '../../core/GameEvent'
import type { LoadOrder } from '../../core/LoadOrder'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { Belongings, type CountDownOptions, type Disposable, type Model, type TimeLabel } from './Belongings'
import { QVMouse, type TouchCallback } from './QVMouse'

// biome-ignore lint/suspicious/noExplicitAny: the language asks for it where the class to extend is not known yet
type NodeClass = new (...args: any[]) => Node

/** Of all widgets that are gone: it turns away whatever comes. */
const nothingMore = new Belongings({})
nothingMore.dispose()

/** What stands in every widget's `dispose`: only the first call gets through to the class, whatever it overrides. */
function endOnce(this: { isDisposed: boolean; dispose(): void }) {
  if (this.isDisposed) return
  this.isDisposed = true
  const { dispose } = Object.getPrototypeOf(this) as typeof this
  dispose.call(this)
}

/**
 * Makes a widget of one of the engine's nodes: it stays whole until its `dispose`, also off its parent, has events
 * of its own and hears fingers. What it takes through `own`, `follow` and their like it gives back at its end.
 */
export function asWidget<Base extends NodeClass>(base: Base) {
  return class Widget extends base {
    /** From the first moment of its `dispose` on. Who comes back late, with an answer or a picture, asks here. */
    isDisposed = false
    /** Who gives it up when it ends before its owner. */
    belongsTo: Belongings | null = null
    private belongings: Belongings | null = null
    private dispatcher: EventDispatcher | null = null
    private mouse: QVMouse | null = null
    private touchEnabled = true

    // biome-ignore lint/suspicious/noExplicitAny: as above
    constructor(...args: any[]) {
      super(...args)
      this.dispose = endOnce
      this.retain()
    }

    // ---- what ends with the widget

    /** Anything with a `dispose`, wherever it stands. */
    own<T extends Disposable>(thing: T) {
      return this.getBelongings().own(thing)
    }

    addOwn<T extends Node & Disposable>(widget: T, zOrder?: number) {
      this.addChild(widget, zOrder)
      return this.own(widget)
    }

    /** Ends something of its own before its time: `this.glow = this.drop(this.glow)`. */
    drop(thing: Disposable | null | undefined) {
      return this.getBelongings().drop(thing)
    }

    /** The handler is called on the widget and gets what the event carries. */
    follow<Code extends number>(model: Model, event: Code, handler: (data: DataOf<Code>) => unknown) {
      return this.getBelongings().follow(model, event, handler)
    }

    eachFrame(handler: Tick) {
      return this.getBelongings().eachFrame(handler)
    }

    afterFrames(frames: number, handler: () => unknown) {
      return this.getBelongings().afterFrames(frames, handler)
    }

    /** A picture file, in place of what the image showed before. The callback comes after a failure, too. */
    showPicture(image: PictureHolder, path: string, callback?: () => unknown, order?: LoadOrder) {
      this.getBelongings().showPicture(image, path, callback, order)
    }

    /** One that runs on the same label ends. */
    countDown(label: TimeLabel | null, seconds: number, options?: CountDownOptions) {
      return this.getBelongings().countDown(label, seconds, options)
    }

    private getBelongings() {
      this.belongings ??= new Belongings(this)
      return this.belongings
    }

    // ---- touches and events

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
      this.addListener(this, null, () => {})
    }

    /** The widget's end. It comes once: a second call does nothing from the first moment of the first on. */
    dispose() {
      this.dispatcher?.dispose()
      this.dispatcher = null
      this.mouse?.dispose()
      this.mouse = null
      this.belongings?.dispose()
      this.belongings = nothingMore
      this.disposeOwn()
      this.belongsTo?.forget(this)
      facade.displayFactory.release(this)
    }

    /** What ends with the widget, once nobody hears it any more. */
    protected disposeOwn() {}
  }
}
