import type { EventDispatcher } from '../../src/core/EventDispatcher'
import { EventNames } from '../../src/data/EventNames'

/** What a dispatcher tells from now on: each event's name, and what it carries. */
export function hear(dispatcher: EventDispatcher, ...names: (keyof typeof EventNames)[]) {
  const heard: [name: string, data?: unknown][] = []
  for (const name of names) {
    const listen = ({ data }: { data?: unknown }) => heard.push(data === undefined ? [name] : [name, data])
    dispatcher.addEventListener(EventNames[name], listen, heard)
  }
  return heard
}
