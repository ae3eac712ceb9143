import type { EventDispatcher } from '../../src/core/EventDispatcher'
import { EventNames } from '../../src/data/EventNames'

/** Records these events of a dispatcher from now on: the name of each, and its data if it has some. */
export function recordEvents(dispatcher: EventDispatcher, ...names: (keyof typeof EventNames)[]) {
  const heard: [name: string, data?: unknown][] = []
  for (const name of names) {
    const listen = ({ data }: { data?: unknown }) => heard.push(data === undefined ? [name] : [name, data])
    dispatcher.addEventListener(EventNames[name], listen, heard)
  }
  return heard
}
