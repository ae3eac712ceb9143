import { assert } from './assert'
import { type Callback, CallbackEntry } from './CallbackEntry'
import { type DataOf, GameEvent } from './GameEvent'
import { facade } from './roots'

export type Listener<Code extends number = number> = (event: GameEvent<DataOf<Code>>) => unknown

/** An event that may carry nothing is told without data. */
type DataArgument<Code extends number> =
  undefined extends DataOf<Code> ? [data?: DataOf<Code>] : [data: DataOf<Code>]

/** Keeps listeners by event type and calls them, the last added first. */
export class EventDispatcher {
  private listeners: Map<number, CallbackEntry[]> | null = new Map()
  private readonly pendingTypes = new Set<number>()

  /** Adding twice leaves one listener; one that was removed and not yet purged keeps its place. */
  addEventListener<Code extends number>(type: Code, listener: Listener<Code>, target: unknown) {
    assert(target, 'EventDispatcher.addEventListener: the target is missing')
    if (!this.listeners) return
    let entry = this.findListener(type, listener, target)
    if (!entry) {
      entry = new CallbackEntry(listener, target)
      const list = this.listeners.get(type)
      if (list) list.push(entry)
      else this.listeners.set(type, [entry])
    }
    entry.flag = 1
  }

  /** Only marks the listener, so that a list never shifts while it is being delivered. */
  removeEventListener<Code extends number>(type: Code, listener: Listener<Code>, target: unknown) {
    assert(target, 'EventDispatcher.removeEventListener: the target is missing')
    const entry = this.findListener(type, listener, target)
    if (!entry) return
    entry.flag = 0
    this.pendingTypes.add(type)
    facade.ticker.addTick(this.delTick, this)
  }

  findListener(type: number, listener: Callback, target: unknown) {
    assert(target, 'EventDispatcher.findListener: the target is missing')
    return this.listeners?.get(type)?.find(entry => entry.matches(listener, target))
  }

  /** How many live listeners there are, of one type or of all. */
  getListenerCount(type?: number) {
    let count = 0
    for (const [key, list] of this.listeners ?? []) {
      if (type === undefined || key === type) count += list.filter(entry => entry.flag === 1).length
    }
    return count
  }

  dispatchEvent(event: GameEvent) {
    const list = this.listeners?.get(event.type)
    if (!list) return
    // Whoever hears it may end the dispatcher, and with it the news.
    for (let i = list.length - 1; i >= 0 && this.listeners; i--) {
      const entry = list[i]
      if (entry?.flag !== 1 || !entry.callback) continue
      try {
        entry.callback.call(entry.target, event)
      } catch (error) {
        facade.doPrintError(error)
      }
    }
  }

  /** Dispatches an event of its own. */
  tell<Code extends number>(type: Code, ...[data]: DataArgument<Code>) {
    this.dispatchEvent(new GameEvent(type, this, data))
  }

  /** Purges the marked listeners, once for each batch of removals. */
  delTick() {
    for (const type of this.pendingTypes) {
      const list = this.listeners?.get(type) ?? []
      for (let i = list.length - 1; i >= 0; i--) {
        if (list[i]!.flag === 0) list.splice(i, 1)[0]!.dispose()
      }
    }
    this.pendingTypes.clear()
    facade.ticker.removeTick(this.delTick, this)
  }

  dispose() {
    facade.ticker.removeTick(this.delTick, this)
    this.listeners = null
    this.pendingTypes.clear()
  }
}
