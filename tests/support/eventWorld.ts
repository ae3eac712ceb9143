import { beforeEach } from 'vitest'
import { Clock } from '../../sandbox/server/Clock'
import { Guest } from '../../sandbox/server/Guest'
import { World } from '../../sandbox/server/World'
import { enterCopyRequest } from '../../src/features/copy/copyMessages'
import { NOON } from './noon'

/** For tests of timed events on the server: a world that is new for each test, at noon. */
export let world: World

beforeEach(() => {
  world = new World(new Clock(NOON))
})

/** Adds a player of level 50, in the city. */
export function join(nick: string) {
  const guest = new Guest(world, world.addRole(nick, 301, nick, 1, 50))
  guest.arrive()
  return guest
}

/** Enters an event. Where players wait for a match, they are led in after some seconds. */
export function enter(guest: Guest, copyId: number) {
  guest.post(enterCopyRequest, { copyId, mission: 1 })
  world.clock.advance(5000)
  guest.arrive()
  return guest.player.hero
}

/** Skips to the end of an open event. */
export const end = (event: number) => world.calendar.skipTo(world.calendar.findOpenEvent(event)!.to + 1)
