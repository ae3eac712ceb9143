import { CountDownUtils } from '../../core/CountDownUtils'
import type { EventDispatcher } from '../../core/EventDispatcher'
import type { Tick } from '../../core/FrameTicker'
import type { DataOf, GameEvent } from '../../core/GameEvent'
import type { LoadOrder } from '../../core/LoadOrder'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Color } from '../../engine/geometry'
import { PictureSet } from '../common/PictureSet'

export interface Disposable {
  dispose?(): void
}

/** Whatever can be listened to: info objects, the global dispatcher, widgets. */
export type Model = Pick<EventDispatcher, 'addEventListener' | 'removeEventListener'>

/** A thing that ends before its owner tells it, so that nobody keeps what is gone. */
interface Leaving extends Disposable {
  belongsTo?: Belongings | null
}

/** Where a count-down is written. */
export interface TimeLabel {
  text: string
  color: Readonly<Color>
}

export interface CountDownOptions {
  /** One of `TimeForm`; without one it is written in days or with hours. */
  form?: number
  /** Below so many seconds it is red. */
  redBelow?: number
  /** The key of the text around it. */
  text?: string
  onSecond?: (secondsLeft: number) => unknown
  onEnd?: () => unknown
}

/**
 * What somebody took for as long as he lives: listeners, ticks, pictures, count-downs and anything that has an end
 * of its own. All of it is given back at once, the last first, and what comes after the end is turned away.
 */
export class Belongings {
  /** None once the owner is gone. */
  private things: Leaving[] | null = []
  private pictures: PictureSet | null = null

  /** Handlers are called on the owner. */
  constructor(private readonly owner: object) {}

  own<T extends Disposable>(thing: T): T {
    if (this.things) {
      this.things.push(thing)
      if ('belongsTo' in thing) thing.belongsTo = this
    } else thing.dispose?.()
    return thing
  }

  /** Ends something before its time: `this.glow = this.drop(this.glow)`. */
  drop(thing: Disposable | null | undefined): null {
    if (thing) {
      this.forget(thing)
      thing.dispose?.()
    }
    return null
  }

  /** It has ended by itself. */
  forget(thing: Disposable) {
    const index = this.things?.lastIndexOf(thing) ?? -1
    if (index >= 0) this.things!.splice(index, 1)
  }

  /** The handler gets what the event carries. Following twice is following once. */
  follow<Code extends number>(
    model: Model,
    event: Code,
    handler: (data: DataOf<Code>) => unknown,
  ): Disposable {
    const known = this.things?.find(thing => thing instanceof Following && thing.is(model, event, handler))
    return known ?? this.own(new Following(model, event, handler, this.owner))
  }

  /** Until it is dropped. Asking twice is asking once. */
  eachFrame(handler: Tick): Disposable {
    const known = this.things?.find(thing => thing instanceof Ticking && thing.handler === handler)
    return known ?? this.own(new Ticking(handler, this.owner))
  }

  /** Once, so many frames from now. */
  afterFrames(frames: number, handler: () => unknown): Disposable {
    let left = frames
    const wait = this.eachFrame(() => {
      if (--left > 0) return
      this.drop(wait)
      handler.call(this.owner)
    })
    return wait
  }

  /** In place of what the widget showed before; an empty path only gives that back. */
  showPicture(image: PictureHolder, path: string, callback?: () => unknown, order?: LoadOrder) {
    if (!this.things) return
    this.pictures ??= this.own(new PictureSet())
    const fullPath = path.startsWith('outPic/') ? facade.resPath.getUIPath(path) : path
    if (path) this.pictures.show(image, fullPath, callback, order)
    else this.pictures.release(image)
  }

  /**
   * By the server's clock. One that runs on the same label ends, without its `onEnd`; without a time to count,
   * `onEnd` is called before this returns.
   */
  countDown(label: TimeLabel | null, seconds: number, options: CountDownOptions = {}) {
    const { form, redBelow, text, onSecond, onEnd } = options
    const former = this.things?.find(thing => thing instanceof Counting && thing.place === label)
    if (label && former instanceof Counting) {
      former.restoreColor()
      this.drop(former)
    }
    const count = this.own(new Counting(label))
    if (!this.things) return count
    count.setLabel(label, form, redBelow, text)
    count.start(
      seconds,
      onSecond ? () => onSecond.call(this.owner, count.getLeftTime()) : null,
      onEnd ? () => onEnd.call(this.owner) : null,
    )
    return count
  }

  dispose() {
    const things = this.things ?? []
    this.things = null
    for (let i = things.length - 1; i >= 0; i--) things[i]!.dispose?.()
  }
}

class Following implements Disposable {
  constructor(
    private readonly model: Model,
    private readonly event: number,
    private readonly handler: (data: never) => unknown,
    private readonly owner: object,
  ) {
    model.addEventListener(event, this.hear, owner)
  }

  is(model: Model, event: number, handler: (data: never) => unknown) {
    return this.model === model && this.event === event && this.handler === handler
  }

  dispose() {
    this.model.removeEventListener(this.event, this.hear, this.owner)
  }

  private readonly hear = ({ data }: GameEvent<unknown>) => this.handler.call(this.owner, data as never)
}

class Ticking implements Disposable {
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

class Counting extends CountDownUtils {
  private readonly color: Readonly<Color> | undefined

  constructor(readonly place: TimeLabel | null) {
    super()
    this.color = place?.color
  }

  /** The next one must not begin in the red of the last seconds. */
  restoreColor() {
    if (this.place && this.color) this.place.color = this.color
  }
}
