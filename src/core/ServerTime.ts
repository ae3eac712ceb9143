import { EventNames } from '../data/EventNames'
import { getText } from '../data/getText'
import { engine } from '../engine/engine'
import { EventDispatcher } from './EventDispatcher'
import { facade, gameData } from './roots'

const SECONDS_PER_HOUR = 3600
const SECONDS_PER_DAY = 86400
const HOURS_PER_DAY = 24

const getDayOfHour = (hour: number) => Math.floor(hour / HOURS_PER_DAY)

/** The remainder is never negative, also for the negative seconds of time zones west of Greenwich. */
function floorModulo(value: number, divisor: number) {
  return value - Math.floor(value / divisor) * divisor
}

/**
 * The server's clock. Between two syncs it runs on by the device's clock, and before the first sync it shows the
 * device's time. It is never set back, except after a login to another server.
 *
 * Each new hour and day is dispatched as an event on the global dispatcher. Days begin at midnight in the server's time
 * zone, but `Date` objects use the device's.
 */
export class ServerTime extends EventDispatcher {
  readonly secondsOfDay = SECONDS_PER_DAY
  readonly millSecOfDay = SECONDS_PER_DAY * 1000

  // In milliseconds
  /** The server's time when this clock was last set. */
  private serverBaseTime = 0
  /** The device's time at the same moment. */
  private localBaseTime = 0
  /** The current time as of this frame. */
  private systemTime = 0

  /** The last hour for which an event was dispatched, counted from 1970 in the server's time zone. */
  private lastHour = -1
  /** In seconds, positive to the east of Greenwich. */
  private timeZoneOffset = 0
  /** Whether the server has sent its time since the login. */
  isSynced = false

  /** Sets the clock to the server's time, and dispatches the events for a new hour or day. */
  syncTime(seconds: number) {
    const isFirstSync = !this.isSynced
    this.isSynced = true
    this.start()
    // Brings `systemTime` up to this moment, so that it can be compared with the server's time.
    this.tick()
    const time = seconds * 1000
    // An earlier time is outdated: the message has waited while the page was asleep.
    if (isFirstSync || time > this.systemTime) this.setTime(time)

    // Only now, because the listeners of a new hour or day read the clock.
    const hour = Math.floor((seconds + this.timeZoneOffset) / SECONDS_PER_HOUR)
    // After a change of server, `lastHour` may be ahead of the new server's time.
    if (isFirstSync) this.lastHour = Math.min(this.lastHour, hour)
    if (hour > this.lastHour) this.beginHour(hour, isFirstSync)
  }

  /**
   * Only a sync begins a new hour, not the running clock. So a page that has slept over midnight first handles the
   * messages of the old day, which arrived before the sync.
   */
  private beginHour(hour: number, isFirstSync: boolean) {
    const hasMissedMidnight = !isFirstSync && getDayOfHour(hour) > getDayOfHour(this.lastHour)
    this.lastHour = hour
    facade.dispatcher.tell(EventNames.global_hourUpdate, hour)
    if (hour % HOURS_PER_DAY === 0 || hasMissedMidnight) facade.dispatcher.tell(EventNames.global_dayUpdate)
  }

  setTimeZone(hours: number) {
    this.timeZoneOffset = hours * SECONDS_PER_HOUR
  }

  /** Called at a login: the clock of another server may be behind, so the next sync may set the time back. */
  forgetServer() {
    this.isSynced = false
  }

  start() {
    facade.ticker.addTick(this.tick, this)
    if (this.localBaseTime === 0) this.setTime(engine.now())
  }

  tick() {
    this.systemTime = this.serverBaseTime + (engine.now() - this.localBaseTime)
  }

  /** The server's time in milliseconds. */
  getSystemTime() {
    return this.systemTime
  }

  getSystemTimeSec() {
    return Math.floor(this.systemTime / 1000)
  }

  getClientDate() {
    return this.getDate(this.systemTime)
  }

  getDate(milliseconds: number) {
    return new Date(milliseconds)
  }

  private setTime(time: number) {
    this.serverBaseTime = this.systemTime = time
    this.localBaseTime = engine.now()
  }

  // ---- days

  /** Seconds since the server's midnight. */
  getZeroPassTime(seconds = this.getSystemTimeSec()) {
    return floorModulo(seconds + this.timeZoneOffset, SECONDS_PER_DAY)
  }

  /** Seconds until the server's next midnight. */
  getSecondsLeftToday() {
    return SECONDS_PER_DAY - this.getZeroPassTime()
  }

  /** 1 is Monday, 7 is Sunday, as in the template tables. */
  getWeekDay() {
    return this.getZoneDate().getUTCDay() || 7
  }

  /** A date whose UTC parts (`getUTCDay` and the like) are the date and time in the server's time zone. */
  getZoneDate(seconds = this.getSystemTimeSec()) {
    return new Date((seconds + this.timeZoneOffset) * 1000)
  }

  /** The number of midnights between two times, in the server's time zone. */
  getBetweenTimeDay(startSeconds: number, endSeconds: number) {
    return this.countDays(endSeconds) - this.countDays(startSeconds)
  }

  /** The second at which the server's n-th day begins. Day 1 is the day on which it opened. */
  getTimesByDay(day: number) {
    return this.getMidnight(gameData.openServerTime) + (day - 1) * SECONDS_PER_DAY
  }

  /** Days since the server opened, rounded up: 1 during the first 24 hours. */
  getOpenDayByCurrentTime() {
    return Math.ceil((this.getSystemTimeSec() - gameData.openServerTime) / SECONDS_PER_DAY)
  }

  /** The number of days since the player's character was created. The day of its creation is day 1. */
  getDayByCreatRoleTime() {
    const created = (gameData.selfPlayerInfo?.createRoleTime ?? 0) / 1000
    const passed = Math.abs(this.getSystemTimeSec() - this.getMidnight(created))
    return Math.floor(passed / SECONDS_PER_DAY) + 1
  }

  private countDays(seconds: number) {
    return Math.floor((seconds + this.timeZoneOffset) / SECONDS_PER_DAY)
  }

  private getMidnight(seconds: number) {
    return seconds - this.getZeroPassTime(seconds)
  }

  // ---- texts

  /** Writes a number with at least two digits: 5 becomes "05". */
  singleToDouble(value: number) {
    return value > 9 ? `${value}` : `0${value}`
  }

  /** "25:01:01": hours, minutes and seconds. A day is 24 hours. */
  secondsToDateString(seconds: number) {
    return `${this.secondsToDateString3(seconds)}:${this.singleToDouble(seconds % 60)}`
  }

  /** "03分05秒": minutes and seconds in words. */
  secondsToDateString2(seconds: number) {
    return getText(
      'common.timeTips2',
      this.singleToDouble(Math.floor(seconds / 60)),
      this.singleToDouble(seconds % 60),
    )
  }

  /** "25:01": hours and minutes. */
  secondsToDateString3(seconds: number) {
    const hours = Math.floor(seconds / SECONDS_PER_HOUR)
    const minutes = Math.floor(seconds / 60) % 60
    return `${this.singleToDouble(hours)}:${this.singleToDouble(minutes)}`
  }

  /** "62:05": minutes and seconds. An hour is 60 minutes. */
  secondsToDateString4(seconds: number) {
    return `${this.singleToDouble(Math.floor(seconds / 60))}:${this.singleToDouble(seconds % 60)}`
  }

  /** "1小时5秒": hours, minutes and seconds in words, without the parts that are 0. */
  secondsToDateString5(seconds: number) {
    const hours = Math.floor(seconds / SECONDS_PER_HOUR)
    const minutes = Math.floor(seconds / 60) % 60
    const format = (key: string, value: number) => (value > 0 ? getText(key, value) : '')
    return (
      format('common.timeTips4', hours) +
      format('common.timeTips5', minutes) +
      format('common.timeTips3', seconds % 60)
    )
  }

  /** "20160105": year, month and day. */
  dateToString(date: Date) {
    return `${date.getFullYear()}${this.singleToDouble(date.getMonth() + 1)}${this.singleToDouble(date.getDate())}`
  }
}
