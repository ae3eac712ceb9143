import type { CallbackEntry } from '../../src/core/CallbackEntry'
import { EventDispatcher, type Listener } from '../../src/core/EventDispatcher'
import { facade } from '../../src/core/roots'
import { EventNames } from '../../src/data/EventNames'
import { countActiveNodes } from '../../src/engine/actions'
import { engine } from '../../src/engine/engine'
import { countReferences } from '../../src/engine/Node'
import { removeOnce } from './removeOnce'

/** All dispatchers that have ever had a listener: the game's own one, models, records and widgets. */
const dispatchers = new Set<EventDispatcher>()

const { addEventListener } = EventDispatcher.prototype
EventDispatcher.prototype.addEventListener = function (type, listener, target) {
  dispatchers.add(this)
  addEventListener.call(this, type, listener as Listener, target)
}

const eventNames = new Map<unknown, string>(Object.entries(EventNames).map(([name, code]) => [code, name]))

/**
 * Counts the nodes, listeners, ticks and the like that exist now. A panel must free its own when it closes. Listeners
 * and ticks that were removed disappear only with the next frame.
 */
export function countLiveObjects() {
  return {
    nodes: countReferences(),
    touchListeners: engine.touches.countListeners(),
    /**
     * In words, so that a failing test names the leak: "a listener of MailPanel for common_mailDelete of MailItemList".
     */
    listeners: [...dispatchers].flatMap(nameListeners).sort(),
    ticks: facade.ticker.getTickCount(),
    moving: countActiveNodes(),
    pictures: engine.textures.size,
  }
}

/** Names for the leak report. These things are only counted, while listeners are listed one by one. */
const COUNT_NAMES = {
  nodes: 'references to nodes',
  touchListeners: 'touch listeners',
  ticks: 'ticks',
  moving: 'nodes with running actions',
} as const

/** Describes what is alive now and was not before. Pictures are left out, since they stay cached for a while. */
export function listLeaks(before: ReturnType<typeof countLiveObjects>) {
  const now = countLiveObjects()
  const leaks: string[] = []
  for (const [kind, name] of Object.entries(COUNT_NAMES) as [keyof typeof COUNT_NAMES, string][]) {
    const increase = now[kind] - before[kind]
    if (increase > 0) leaks.push(`${increase} ${name}`)
  }
  return [...leaks, ...removeOnce(now.listeners, before.listeners)]
}

/** Describes all listeners of a dispatcher. Those that are marked as removed do not count. */
function nameListeners(dispatcher: EventDispatcher) {
  // A dispatcher without listeners is dropped from the set, so that it can be garbage collected.
  if (dispatcher.getListenerCount() === 0) dispatchers.delete(dispatcher)
  const entriesByEvent: ReadonlyMap<number, CallbackEntry[]> =
    Reflect.get(dispatcher, 'listeners') ?? new Map()
  return [...entriesByEvent].flatMap(([code, entries]) => {
    const event = `${eventNames.get(code) ?? code} of ${nameClass(dispatcher)}`
    const current = entries.filter(({ flag }) => flag === 1)
    return current.map(({ target }) => `a listener of ${nameClass(target)} for ${event}`)
  })
}

const nameClass = (object: unknown) => Object(object).constructor.name
