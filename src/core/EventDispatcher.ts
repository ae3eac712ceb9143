import { assert } from './assert'
import { type Callback, CallbackEntry } from './CallbackEntry'
import { type DataOf, GameEvent } from './GameEvent'
import { facade } from './roots'

export type Listener<Code extends number = number> = (event: GameEvent<DataOf<Code>>) => unknown

/** The data argument of `tell`: optional if the event's data may be undefined. */
type DataArgument<Code extends number> =
  undefined extends DataOf<Code> ? [data?: DataOf<Code>] : [data: DataOf<Code>]

/** Calls the listeners of an event type, the last added first. */
export class EventDispatcher {
  /** By event type; null after `dispose`. */
  private listeners: Map<number, CallbackEntry[]> | null = new Map()
  /** Event types with removed listeners that are still in their list. */
  private readonly pendingTypes = new Set<number>()

  /**
   * Adding the same listener twice has no effect. A listener that is removed and added again before the next frame
   * keeps its position.
   */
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

  /** Marks the listener as removed. It leaves its list with the next tick, because an event may be in delivery now. */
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

  /** The number of active listeners, of one event type or of all. */
  getListenerCount(type?: number) {
    let count = 0
    for (const [key, list] of this.listeners ?? []) {
      if (type === undefined || key === type) count += list.filter(entry => entry.isActive).length
    }
    return count
  }

  dispatchEvent(event: GameEvent) {
    const list = this.listeners?.get(event.type)
    if (!list) return
    // A listener may dispose this dispatcher, which ends the delivery.
    for (let i = list.length - 1; i >= 0 && this.listeners; i--) {
      const entry = list[i]
      if (!entry?.isActive || !entry.callback) continue
      try {
        entry.callback.call(entry.target, event)
      } catch (error) {
        facade.doPrintError(error)
      }
    }
  }

  /** Dispatches a new event with this dispatcher as its target. */
  tell<Code extends number>(type: Code, ...[data]: DataArgument<Code>) {
    this.dispatchEvent(new GameEvent(type, this, data))
  }

  /** Deletes all listeners that are marked as removed, then stops ticking. */
  delTick() {
    for (const type of this.pendingTypes) {
      const list = this.listeners?.get(type) ?? []
      for (let i = list.length - 1; i >= 0; i--) {
        const entry = list[i]!
        if (entry.isActive) continue
        list.splice(i, 1)
        entry.dispose()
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
