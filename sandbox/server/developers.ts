import { TIME_ZONE } from './Calendar'
import type { World } from './World'

/** Addresses for developers, who see what is not there today. Each answers what the world says then. */
const ways: Readonly<Record<string, (world: World, value: string) => void>> = {
  /** To the next opening of a timed event. */
  event: ({ calendar }, id) => calendar.skipToEvent(Number(id)),
  /** To noon of a date: 2030-10-01. */
  date: ({ calendar }, date) => calendar.skipTo(Date.parse(`${date}T12:00+0${TIME_ZONE}:00`) / 1000),
  /** To this day of the server. */
  open: ({ calendar }, day) => calendar.openOn(Number(day)),
}

/** Nothing when the path is none of them. */
export function visit(world: World, path: string) {
  const [, name = '', value = ''] = /^\/game\/(\w+)\/([\w-]+)$/.exec(path) ?? []
  const way = ways[name]
  if (!way) return
  way(world, value)
  const date = new Date((world.clock.seconds + TIME_ZONE * 3600) * 1000).toISOString()
  return `${date.slice(0, 16).replace('T', ' ')}, day ${world.calendar.openDay} of the server`
}
