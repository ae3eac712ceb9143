import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { World } from './World'

const SECOND = 1000
const DAY = 86400
/** A Monday, half past nine in the evening of the world's zone. */
const START = Date.UTC(2030, 8, 30, 13, 30) / SECOND
const MIDNIGHT = Date.UTC(2030, 8, 30, 16) / SECOND

let clock: Clock
let world: World
/** What happens, in its order, with the second in which it does. */
let events: [what: string, seconds: number][]

let guest: Guest

beforeEach(() => {
  clock = new Clock(START * SECOND)
  world = new World(clock)
  guest = new Guest(world)
  events = []
  const note = (what: string) => {
    // What the player was told before that.
    for (const date of guest.hear(ProtocolCodes.SYS_DATE)) events.push(['date', date.readInt()])
    events.push([what, clock.seconds])
  }
  guest.heard.length = 0
  world.hour.follow(() => note('hour'))
  world.day.follow(() => note('day'))
})

test('a day begins a second late, and the player knows the time before anybody acts on it', () => {
  clock.advanceTo((MIDNIGHT + 2) * SECOND)
  const hours = [MIDNIGHT - 2 * 3600, MIDNIGHT - 3600, MIDNIGHT].flatMap(hour => [
    ['date', hour + 1],
    ['hour', hour + 1],
  ])
  expect(events).toEqual([...hours, ['day', MIDNIGHT + 1]])
})

test('today turns with what is counted by the day, not a moment before', () => {
  const { calendar } = world
  const today = () => [calendar.weekDay(), calendar.openDay, calendar.midnight()]
  const [monday, tuesday] = [
    [1, 2, MIDNIGHT - DAY],
    [2, 3, MIDNIGHT],
  ]
  const counted: unknown[] = []
  world.day.follow(() => counted.push(today()))
  clock.advanceTo(MIDNIGHT * SECOND + 999)
  expect([today(), counted]).toEqual([monday, []])
  clock.advanceTo((MIDNIGHT + 1) * SECOND)
  expect([today(), counted]).toEqual([tuesday, [tuesday]])
})

test('time is skipped with all its midnights, and what was due in ten seconds still is', () => {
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
  clock.advanceTo(clock.time + 10 * SECOND)
  expect(done).toEqual(['due'])

  events = []
  clock.advanceTo(clock.time + 3600 * SECOND)
  expect(events.map(([what]) => what)).toEqual(['date', 'hour'])
})

test('a jump within the second after midnight loses no day', () => {
  clock.advanceTo(MIDNIGHT * SECOND + 500)
  world.calendar.skipTo(MIDNIGHT + 60)
  clock.advanceTo(clock.time + 10 * SECOND)
  expect(events.filter(([what]) => what === 'day')).toHaveLength(1)
})

test('events are announced, open and over on their days', () => {
  const turns: string[] = []
  world.eventTurned.follow(({ row }, state) => turns.push(`${row.templateId} ${state}`))
  const ofMelee = () => turns.filter(turn => turn.startsWith(`${TimedEvent.campMelee} `))
  clock.advanceTo((MIDNIGHT + DAY) * SECOND)
  expect(ofMelee()).toEqual([])
  world.calendar.skipToEvent(TimedEvent.campMelee)
  expect(world.calendar.weekDay()).toBe(6)
  expect(ofMelee()).toEqual([`${TimedEvent.campMelee} open`])
  expect(world.calendar.findOpen(TimedEvent.campMelee)?.from).toBe(clock.seconds)
  clock.advanceTo(clock.time + 3600 * SECOND)
  expect(ofMelee()).toEqual([`${TimedEvent.campMelee} open`, `${TimedEvent.campMelee} over`])
  clock.advanceTo(clock.time + DAY * SECOND)
  expect(ofMelee().slice(2)).toEqual([
    `${TimedEvent.campMelee} near`,
    `${TimedEvent.campMelee} open`,
    `${TimedEvent.campMelee} over`,
  ])
})

test('the boss for all people comes only until the holiday ends', () => {
  const dates: string[] = []
  for (let i = 0; i < 8; i++) {
    world.calendar.skipToEvent(TimedEvent.peoplesBoss)
    dates.push(new Date(clock.now).toISOString().slice(0, 10))
  }
  expect(dates.slice(-2)).toEqual(['2030-10-07', '2031-01-01'])
})

test('a server can be older, and its roles with it', () => {
  const { calendar } = world
  expect(calendar.openDay).toBe(2)
  calendar.openOn(5)
  const roles = [...world.roles.values(), world.addRole('新人', 301, '新人', 1)]
  expect(calendar.openDay).toBe(5)
  expect(roles.map(role => role.createTime)).toEqual(roles.map(() => MIDNIGHT - 5 * DAY))
})
