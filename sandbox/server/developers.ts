import type { IncomingMessage } from 'node:http'
import { localDate, TIME_ZONE } from './Calendar'
import type { World } from './World'

/** URL paths for developers who want to see the game at another time. Each answers with the new date. */
const commands: Readonly<Record<string, (world: World, value: string) => void>> = {
  /** Skips to the next opening of a timed event. */
  event: ({ calendar }, id) => calendar.skipToEvent(Number(id)),
  /** Skips to noon of a date, such as 2030-10-01. */
  date: ({ calendar }, date) => calendar.skipTo(Date.parse(`${date}T12:00+0${TIME_ZONE}:00`) / 1000),
  /** Makes today the given day of the server. */
  open: ({ calendar }, day) => calendar.setServerDay(Number(day)),
}

const COMMAND_PATH = new RegExp(`^/game/(${Object.keys(commands).join('|')})/([\\w-]+)$`)

export const isDeveloperPath = (path: string) => COMMAND_PATH.test(path)

/** Only these host names are accepted, since another site's domain name could be made to lead to this machine. */
const OWN_HOST = /^(localhost|127\.[\d.]+|\[::1\])(:\d+)?$/

/**
 * False if the request comes from another machine, or from a page of another site in this machine's browser. Only
 * requests over the loopback address are accepted: only there browsers always say which site sends them.
 */
export function isOwnRequest({ socket, headers }: IncomingMessage) {
  const { host = '', origin, referer, 'sec-fetch-site': site } = headers
  if (!isLoopback(socket.localAddress) || !OWN_HOST.test(host)) return false
  if (site) return site === 'none' || site === 'same-origin'
  // Browsers of 2022 may not send `sec-fetch-site`.
  const page = origin ?? referer
  return !page || page === `http://${host}` || page.startsWith(`http://${host}/`)
}

/** Whether this is an address to which only programs on this machine can connect. */
const isLoopback = (address = '') => address === '::1' || /^(::ffff:)?127\./.test(address)

/** Runs the command in a URL path for developers, such as /game/event/8. Returns undefined for other paths. */
export function runDeveloperCommand(world: World, path: string) {
  const [, name = '', value = ''] = COMMAND_PATH.exec(path) ?? []
  const runCommand = commands[name]
  if (!runCommand) return
  runCommand(world, value)
  const [date, time = ''] = localDate(world.clock.seconds).toISOString().split('T')
  const hoursAndMinutes = time.slice(0, 'HH:MM'.length)
  return `${date} ${hoursAndMinutes}, day ${world.calendar.serverDay} of the server`
}
