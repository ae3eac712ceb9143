import type { CallbackEntry } from '../../src/core/CallbackEntry'
import { EventDispatcher, type Listener } from '../../src/core/EventDispatcher'
import { facade } from '../../src/core/roots'
import { EventNames } from '../../src/data/EventNames'
import { countActiveNodes } from '../../src/engine/actions'
import { engine } from '../../src/engine/engine'
import { countHolds } from '../../src/engine/Node'

/** Whoever has been listened to: the game's own dispatcher, models, records and widgets. */
const dispatchers = new Set<EventDispatcher>()

const { addEventListener } = EventDispatcher.prototype
EventDispatcher.prototype.addEventListener = function (type, listener, target) {
  dispatchers.add(this)
  addEventListener.call(this, type, listener as Listener, target)
}

const eventNames = new Map<unknown, string>(Object.entries(EventNames).map(([name, code]) => [code, name]))

/** All that a panel must give back when it closes. Listeners and ticks go for good with the next frame. */
export function countAlive() {
  return {
    nodes: countHolds(),
    touchListeners: engine.touches.countListeners(),
    /** By their names, so that a test says who has stayed: "MailPanel hears common_mailDelete of MailItemList". */
    listeners: [...dispatchers].flatMap(nameListeners).sort(),
    ticks: facade.ticker.getTickCount(),
    moving: countActiveNodes(),
    pictures: engine.textures.size,
  }
}

/** What there is more of than before, in words; pictures rest for a while before they go. */
export function listNew(before: ReturnType<typeof countAlive>) {
  const { listeners, pictures, ...counts } = countAlive()
  const news: string[] = []
  for (const [what, count] of Object.entries(counts)) {
    const more = count - before[what as keyof typeof counts]
    if (more > 0) news.push(`${more} ${what}`)
  }
  const known = [...before.listeners]
  for (const listener of listeners) {
    const index = known.indexOf(listener)
    if (index < 0) news.push(listener)
    else known.splice(index, 1)
  }
  return news
}

function nameListeners(dispatcher: EventDispatcher) {
  // Who has none is not held any longer: it may be gone.
  if (dispatcher.getListenerCount() === 0) dispatchers.delete(dispatcher)
  const lists: ReadonlyMap<number, CallbackEntry[]> = Reflect.get(dispatcher, 'listeners') ?? new Map()
  return [...lists].flatMap(([code, entries]) =>
    entries
      .filter(({ flag }) => flag === 1)
      .map(
        ({ target }) => `${nameOf(target)} hears ${eventNames.get(code) ?? code} of ${nameOf(dispatcher)}`,
      ),
  )
}

const nameOf = (thing: unknown) => Object(thing).constructor.name
