import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { Clock, DAY } from './Clock'
import { Guest } from './Guest'
import { World } from './World'

const SECOND = 1000
/** Monday, 21:30 in the players' time zone. */
const START = Date.UTC(2030, 8, 30, 13, 30) / SECOND
const MIDNIGHT = Date.UTC(2030, 8, 30, 16) / SECOND

let clock: Clock
let world: World
/** Everything that has happened, in order, with its time in seconds. */
let events: [what: string, seconds: number][]

let guest: Guest

beforeEach(() => {
  clock = new Clock(START * SECOND)
  world = new World(clock)
  guest = new Guest(world)
  events = []
  const note = (what: string) => {
    // The times that the player has received before this event.
    for (const date of guest.hear(ProtocolCodes.SYS_DATE)) events.push(['date', date.readInt()])
    events.push([what, clock.seconds])
  }
  guest.heard.length = 0
  world.hourBegan.listen(() => note('hour'))
  world.dayBegan.listen(() => note('day'))
})

test('hours and days begin one second late, and players receive the new time before any feature acts on it', () => {
  clock.advanceTo((MIDNIGHT + 2) * SECOND)
  const hours = [MIDNIGHT - 2 * 3600, MIDNIGHT - 3600, MIDNIGHT].flatMap(hour => [
    ['date', hour + 1],
    ['hour', hour + 1],
  ])
  expect(events).toEqual([...hours, ['day', MIDNIGHT + 1]])
})

test('weekday and server day change at the same moment as the daily counters', () => {
  const { calendar } = world
  const today = () => [calendar.weekDay(), calendar.serverDay, calendar.midnight()]
  const [monday, tuesday] = [
    [1, 2, MIDNIGHT - DAY],
    [2, 3, MIDNIGHT],
  ]
  const counted: unknown[] = []
  world.dayBegan.listen(() => counted.push(today()))
  clock.advanceTo(MIDNIGHT * SECOND + 999)
  expect([today(), counted]).toEqual([monday, []])
  clock.advanceTo((MIDNIGHT + 1) * SECOND)
  expect([today(), counted]).toEqual([tuesday, [tuesday]])
})

test('skipping time triggers every midnight on the way, and does not shorten the delay of a timer', () => {
  const done: string[] = []
  clock.after(10 * SECOND, () => done.push('due'))
  world.calendar.skipTo(START + 2 * DAY)
  expect(events).toEqual([
    ['date', MIDNIGHT + 1],
    ['hour', MIDNIGHT + 1],
    ['day', MIDNIGHT + 1],
    ['date', MIDNIGHT + DAY + 1],
    ['hour', MIDNIGHT + DAY + 1],
    ['day', MIDNIGHT + DAY + 1],
    ['date', START + 2 * DAY],
    ['hour', START + 2 * DAY],
  ])
  expect([done, clock.time]).toEqual([[], START * SECOND])
  clock.advance(10 * SECOND)
  expect(done).toEqual(['due'])

  events = []
  clock.advance(3600 * SECOND)
  expect(events.map(([what]) => what)).toEqual(['date', 'hour'])
})

test('a day begins only once when time is skipped within the first second after midnight', () => {
  clock.advanceTo(MIDNIGHT * SECOND + 500)
  world.calendar.skipTo(MIDNIGHT + 60)
  clock.advance(10 * SECOND)
  expect(events.filter(([what]) => what === 'day')).toHaveLength(1)
})

test('a timed event is announced, opens and ends on its days', () => {
  const turns: string[] = []
  world.eventStateChanged.listen(({ row }, state) => turns.push(`${row.templateId} ${state}`))
  const ofMelee = () => turns.filter(turn => turn.startsWith(`${TimedEvent.campMelee} `))
  clock.advanceTo((MIDNIGHT + DAY) * SECOND)
  expect(ofMelee()).toEqual([])
  world.calendar.skipToEvent(TimedEvent.campMelee)
  expect(world.calendar.weekDay()).toBe(6)
  expect(ofMelee()).toEqual([`${TimedEvent.campMelee} open`])
  expect(world.calendar.findOpenEvent(TimedEvent.campMelee)?.from).toBe(clock.seconds)
  clock.advance(3600 * SECOND)
  expect(ofMelee()).toEqual([`${TimedEvent.campMelee} open`, `${TimedEvent.campMelee} over`])
  clock.advance(DAY * SECOND)
  expect(ofMelee().slice(2)).toEqual([
    `${TimedEvent.campMelee} near`,
    `${TimedEvent.campMelee} open`,
    `${TimedEvent.campMelee} over`,
  ])
})

test("the people's boss appears from New Year until the National Day holiday ends", () => {
  const dates: string[] = []
  for (let i = 0; i < 8; i++) {
    world.calendar.skipToEvent(TimedEvent.peoplesBoss)
    dates.push(new Date(clock.now).toISOString().slice(0, 10))
  }
  expect(dates.slice(-2)).toEqual(['2030-10-07', '2031-01-01'])
})

test("when developers set the server's day, all roles become as old as the server", () => {
  const { calendar } = world
  expect(calendar.serverDay).toBe(2)
  calendar.setServerDay(5)
  const roles = [...world.roles.values(), world.addRole('新人', 301, '新人', 1)]
  expect(calendar.serverDay).toBe(5)
  expect(roles.map(role => role.createTime)).toEqual(roles.map(() => MIDNIGHT - 5 * DAY))
})
