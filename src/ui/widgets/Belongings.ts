import { CountDownUtils } from '../../core/CountDownUtils'
import type { EventDispatcher } from '../../core/EventDispatcher'
import type { Tick } from '../../core/FrameTicker'
import type { DataOf, GameEvent } from '../../core/GameEvent'
import type { LoadPriority } from '../../core/LoadPriority'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Color } from '../../engine/geometry'
import { PictureSet } from '../common/PictureSet'

export interface Disposable {
  dispose?(): void
}

/** Anything with events: models, the global dispatcher, widgets. */
export type Model = Pick<EventDispatcher, 'addEventListener' | 'removeEventListener'>

/** An owned thing that may be disposed before its owner. Then it removes itself from `belongsTo`. */
interface Owned extends Disposable {
  belongsTo?: Belongings | null
}

/** The label of a countdown. */
export interface TimeLabel {
  text: string
  color: Readonly<Color>
}

export interface CountDownOptions {
  /** One of `TimeFormat`. By default the time is shown in days, and below one day as a clock. */
  format?: number
  /** The label turns red when fewer seconds are left. */
  redBelow?: number
  /** The key of a text into which the time is inserted. */
  textKey?: string
  onSecond?: (secondsLeft: number) => unknown
  onEnd?: () => unknown
}

/**
 * Everything that an owner, such as a widget or a controller, must release at its end: listeners, frame handlers,
 * pictures, countdowns, child widgets and anything else with a `dispose`. All of it is disposed together with the
 * owner, in reverse order. What is added later is disposed at once.
 */
export class Belongings {
  /** Null after the owner was disposed. */
  private things: Owned[] | null = []
  private pictures: PictureSet | null = null

  /** All handlers are called with the owner as `this`. */
  constructor(private readonly owner: object) {}

  own<T extends Disposable>(thing: T): T {
    if (!this.things) {
      thing.dispose?.()
      return thing
    }
    this.things.push(thing)
    if ('belongsTo' in thing) thing.belongsTo = this
    return thing
  }

  /** Disposes something early and returns null, for use as in `this.glow = this.drop(this.glow)`. */
  drop(thing: Disposable | null | undefined): null {
    if (thing) {
      this.forget(thing)
      thing.dispose?.()
    }
    return null
  }

  /** Removes something that was already disposed. */
  forget(thing: Disposable) {
    const index = this.things?.lastIndexOf(thing) ?? -1
    if (index >= 0) this.things!.splice(index, 1)
  }

  /** Listens to an event. The handler receives the event's data. Repeated calls add no second listener. */
  follow<Code extends number>(
    model: Model,
    event: Code,
    handler: (data: DataOf<Code>) => unknown,
  ): Disposable {
    const known = this.things?.find(
      thing => thing instanceof Subscription && thing.matches(model, event, handler),
    )
    return known ?? this.own(new Subscription(model, event, handler, this.owner))
  }

  /** Calls the handler in each frame until it is dropped. Repeated calls do not add it again. */
  eachFrame(handler: Tick): Disposable {
    const known = this.things?.find(thing => thing instanceof FrameHandler && thing.handler === handler)
    return known ?? this.own(new FrameHandler(handler, this.owner))
  }

  /** Calls the handler once, after the given number of frames. */
  afterFrames(frames: number, handler: () => unknown): Disposable {
    let framesLeft = frames
    const frameHandler = this.eachFrame(() => {
      if (--framesLeft > 0) return
      this.drop(frameHandler)
      handler.call(this.owner)
    })
    return frameHandler
  }

  /** Loads a picture file into an image, in place of the previous one. An empty path only releases the previous one. */
  showPicture(image: PictureHolder, path: string, callback?: () => unknown, priority?: LoadPriority) {
    if (!this.things) return
    this.pictures ??= this.own(new PictureSet())
    const fullPath = path.startsWith('outPic/') ? facade.resPath.getUIPath(path) : path
    if (path) this.pictures.show(image, fullPath, callback, priority)
    else this.pictures.release(image)
  }

  /**
   * Shows a countdown in a label, by the server's clock. A countdown that already runs in this label is stopped
   * without its `onEnd`. If no time is left, `onEnd` is called before this method returns.
   */
  countDown(label: TimeLabel | null, seconds: number, options: CountDownOptions = {}) {
    const { format, redBelow, textKey, onSecond, onEnd } = options
    if (label) this.stopCountDown(label)
    const countDown = this.own(new LabelCountdown(label))
    if (!this.things) return countDown
    countDown.setLabel(label, format, redBelow, textKey)
    countDown.start(
      seconds,
      onSecond ? () => onSecond.call(this.owner, countDown.getLeftTime()) : null,
      onEnd ? () => onEnd.call(this.owner) : null,
    )
    return countDown
  }

  private stopCountDown(label: TimeLabel) {
    const running = this.things?.find(thing => thing instanceof LabelCountdown && thing.timeLabel === label)
    if (!(running instanceof LabelCountdown)) return
    running.restoreColor()
    this.drop(running)
  }

  dispose() {
    const things = this.things ?? []
    this.things = null
    for (let i = things.length - 1; i >= 0; i--) things[i]!.dispose?.()
  }
}

class Subscription implements Disposable {
  constructor(
    private readonly model: Model,
    private readonly event: number,
    private readonly handler: (data: never) => unknown,
    private readonly owner: object,
  ) {
    model.addEventListener(event, this.handleEvent, owner)
  }

  matches(model: Model, event: number, handler: (data: never) => unknown) {
    return this.model === model && this.event === event && this.handler === handler
  }

  dispose() {
    this.model.removeEventListener(this.event, this.handleEvent, this.owner)
  }

  private readonly handleEvent = ({ data }: GameEvent<unknown>) =>
    this.handler.call(this.owner, data as never)
}

class FrameHandler implements Disposable {
  constructor(
    readonly handler: Tick,
    private readonly owner: object,
  ) {
    facade.ticker.addTick(handler, owner)
  }

  dispose() {
    facade.ticker.removeTick(this.handler, this.owner)
  }
}

class LabelCountdown extends CountDownUtils {
  private readonly originalColor: Readonly<Color> | undefined

  constructor(readonly timeLabel: TimeLabel | null) {
    super()
    this.originalColor = timeLabel?.color
  }

  /** The label turns red in the last seconds, but the next countdown must start with the original colour. */
  restoreColor() {
    if (this.timeLabel && this.originalColor) this.timeLabel.color = this.originalColor
  }
}
