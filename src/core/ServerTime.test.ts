import { beforeEach, expect, test } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { EventNames } from '../data/EventNames'
import { engine } from '../engine/engine'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { GameData } from '../game/GameData'
import type { GameEvent } from './GameEvent'
import type { ServerTime } from './ServerTime'

const HOUR = 3600
const DAY = 24 * HOUR
/** 2023-11-14 00:00 UTC. */
const MIDNIGHT = 19675 * DAY

let clock: number
let gameData: GameData
let time: ServerTime
let told: string[]

beforeEach(() => {
  clock = 5000
  engine.now = () => clock
  const roots = makeRoots()
  gameData = roots.gameData
  time = gameData.serverTime
  told = []
  const note = (event: GameEvent) => told.push(event.data === undefined ? 'day' : `hour ${event.data}`)
  roots.facade.dispatcher.addEventListener(EventNames.global_hourUpdate, note, told)
  roots.facade.dispatcher.addEventListener(EventNames.global_dayUpdate, note, told)
})

test('the clock runs on between syncs, and shows the device time before the first', () => {
  clock += 500
  engine.step()
  expect(time.getSystemTime()).toBe(5500)
  time.syncTime(MIDNIGHT)
  clock += 1999
  engine.step()
  expect(time.getSystemTime()).toBe(MIDNIGHT * 1000 + 1999)
  expect(time.getSystemTimeSec()).toBe(MIDNIGHT + 1)

  told.length = 0
  clock += DAY * 1000
  engine.step()
  expect(told, 'the running clock sends no events').toEqual([])
})

test('an outdated sync does not set the clock back, but a sync of another server does', () => {
  time.syncTime(MIDNIGHT)
  clock += 5 * 60 * 1000
  told.length = 0
  time.syncTime(MIDNIGHT + 1)
  expect([time.getSystemTimeSec(), told]).toEqual([MIDNIGHT + 300, []])
  time.syncTime(MIDNIGHT + 301)
  expect(time.getSystemTimeSec()).toBe(MIDNIGHT + 301)
  time.forgetServer()
  expect(time.getSystemTimeSec()).toBe(MIDNIGHT + 301)
  time.syncTime(MIDNIGHT - 60)
  expect(time.getSystemTimeSec()).toBe(MIDNIGHT - 60)
  time.syncTime(MIDNIGHT)
  expect(told, 'the events of the other server').toEqual([`hour ${MIDNIGHT / HOUR}`, 'day'])
})

test('a page that slept over midnight gets the hour and day events with the next syncs', () => {
  time.syncTime(MIDNIGHT - HOUR)
  clock += 9 * HOUR * 1000
  told.length = 0
  for (const hour of [0, 1]) time.syncTime(MIDNIGHT + hour * HOUR + 1)
  expect(told).toEqual([`hour ${MIDNIGHT / HOUR}`, 'day', `hour ${MIDNIGHT / HOUR + 1}`])
  expect(time.getSystemTimeSec()).toBe(MIDNIGHT + 8 * HOUR)
  told.length = 0
  time.syncTime(MIDNIGHT + DAY + 9 * HOUR)
  expect(told).toEqual([`hour ${MIDNIGHT / HOUR + 33}`, 'day'])
})

test('a sync sends one event for each new hour, and one for a new day', () => {
  time.setTimeZone(8)
  time.syncTime(MIDNIGHT - 9 * HOUR)
  time.syncTime(MIDNIGHT - 8 * HOUR - 1)
  expect(told).toEqual([`hour ${MIDNIGHT / HOUR - 1}`])
  told.length = 0
  time.syncTime(MIDNIGHT - 8 * HOUR)
  time.syncTime(MIDNIGHT - 8 * HOUR + 60)
  expect(told).toEqual([`hour ${MIDNIGHT / HOUR}`, 'day'])
})

test.each([0, 8, -5])('days begin at midnight in the time zone of the server (%i)', zone => {
  time.setTimeZone(zone)
  const midnight = MIDNIGHT - zone * HOUR
  expect(time.getZeroPassTime(midnight)).toBe(0)
  expect(time.getZeroPassTime(midnight - 1)).toBe(DAY - 1)
  expect(time.getBetweenTimeDay(midnight - 1, midnight)).toBe(1)
  expect(time.getBetweenTimeDay(midnight, midnight + DAY - 1)).toBe(0)
  const weekDays = [midnight - 1, midnight, midnight + 5 * DAY].map(seconds => {
    time.syncTime(seconds)
    return time.getWeekDay()
  })
  expect(weekDays).toEqual([1, 2, 7])

  for (const opening of [midnight, midnight + 16 * HOUR, midnight + DAY - 1]) {
    gameData.openServerTime = opening
    expect(time.getTimesByDay(1)).toBe(midnight)
    expect(time.getTimesByDay(3)).toBe(midnight + 2 * DAY)
  }
})

test('days are counted since the server opened and since the character was created', () => {
  gameData.openServerTime = MIDNIGHT + 5 * HOUR
  const openDay = (seconds: number) => {
    time.syncTime(seconds)
    return time.getOpenDayByCurrentTime()
  }
  expect(openDay(MIDNIGHT + 5 * HOUR)).toBe(0)
  expect(openDay(MIDNIGHT + 5 * HOUR + 1)).toBe(1)
  expect(openDay(MIDNIGHT + 29 * HOUR + 1)).toBe(2)

  time.forgetServer()
  time.setTimeZone(8)
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.createRoleTime = (MIDNIGHT + 15 * HOUR) * 1000
  const roleDay = (seconds: number) => {
    time.syncTime(seconds)
    return time.getDayByCreatRoleTime()
  }
  expect(roleDay(MIDNIGHT + 15 * HOUR)).toBe(1)
  expect(roleDay(MIDNIGHT + 16 * HOUR)).toBe(2)
})

test('times are formatted as texts', () => {
  expect(time.secondsToDateString(90061)).toBe('25:01:01')
  expect(time.secondsToDateString3(90061)).toBe('25:01')
  expect(time.secondsToDateString4(3725)).toBe('62:05')
  expect(time.secondsToDateString2(185)).toBe('03分05秒')
  expect(time.secondsToDateString5(3600)).toBe('1小时')
  expect(time.secondsToDateString5(3725)).toBe('1小时2分钟5秒')
  expect(time.secondsToDateString5(0)).toBe('')
  expect(time.dateToString(new Date(2016, 0, 5))).toBe('20160105')
})
