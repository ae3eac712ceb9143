import { EventNames } from '../data/EventNames'
import { getText } from '../data/getText'
import { engine } from '../engine/engine'
import { EventDispatcher } from './EventDispatcher'
import { facade, gameData } from './roots'

const SECONDS_OF_HOUR = 3600
const SECONDS_OF_DAY = 86400
const HOURS_OF_DAY = 24

const dayOf = (hour: number) => Math.floor(hour / HOURS_OF_DAY)

/** The remainder that is never below 0: zones west of Greenwich shift early seconds below it. */
function modulo(value: number, divisor: number) {
  return value - Math.floor(value / divisor) * divisor
}

/**
 * The server's time, kept running by the device's clock between two syncs; until the first one it is the device's. It
 * only runs forward. It tells the new hours and days on the global dispatcher. Days run in the server's zone, dates are read in the device's.
 */
export class ServerTime extends EventDispatcher {
  readonly secondsOfDay = SECONDS_OF_DAY
  readonly millSecOfDay = SECONDS_OF_DAY * 1000

  private serverBaseTime = 0
  private localBaseTime = 0
  private systemTime = 0
  private lastHour = -1
  private timeZoneOffset = 0
  /** The server of this login has told its time. */
  isSynced = false

  /**
   * Given the server's seconds. New hours and days are told only from here, never by the running clock: a page that slept
   * over midnight reads all that was said meanwhile, and what belongs to the old day stands before this.
   */
  syncTime(seconds: number) {
    this.start()
    this.tick()
    const time = seconds * 1000
    // It may have waited for a page that slept, and would set back what runs right.
    if (!this.isSynced || time > this.systemTime) this.setTime(time)

    const hour = Math.floor((seconds + this.timeZoneOffset) / SECONDS_OF_HOUR)
    // The clock of the server before may have been ahead.
    if (!this.isSynced) this.lastHour = Math.min(this.lastHour, hour)
    const hasMissedMidnight = this.isSynced && dayOf(hour) > dayOf(this.lastHour)
    this.isSynced = true
    if (this.lastHour >= hour) return
    this.lastHour = hour
    facade.dispatcher.tell(EventNames.global_hourUpdate, hour)
    if (hour % HOURS_OF_DAY === 0 || hasMissedMidnight) facade.dispatcher.tell(EventNames.global_dayUpdate)
  }

  setTimeZone(hours: number) {
    this.timeZoneOffset = hours * SECONDS_OF_HOUR
  }

  /** The next login may lead to another server, whose clock is behind. */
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

  /** In milliseconds. */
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
    return modulo(seconds + this.timeZoneOffset, SECONDS_OF_DAY)
  }

  /** As the tables count it: 1 is Monday, 7 Sunday. */
  getWeekDay() {
    return this.getZoneDate().getUTCDay() || 7
  }

  /** Its UTC parts are the date and the time of day in the server's zone. */
  getZoneDate(seconds = this.getSystemTimeSec()) {
    return new Date((seconds + this.timeZoneOffset) * 1000)
  }

  /** How many midnights of the server lie between two moments. */
  getBetweenTimeDay(startSeconds: number, endSeconds: number) {
    return this.countDays(endSeconds) - this.countDays(startSeconds)
  }

  /** When the given day of this server began, in seconds; it opened on day 1. */
  getTimesByDay(day: number) {
    return this.getMidnight(gameData.openServerTime) + (day - 1) * SECONDS_OF_DAY
  }

  /** Full days since the opening, begun ones counted: 1 during the first 24 hours. */
  getOpenDayByCurrentTime() {
    return Math.ceil((this.getSystemTimeSec() - gameData.openServerTime) / SECONDS_OF_DAY)
  }

  /** The day on which the own role was made is day 1. */
  getDayByCreatRoleTime() {
    const created = (gameData.selfPlayerInfo?.createRoleTime ?? 0) / 1000
    const passed = Math.abs(this.getSystemTimeSec() - this.getMidnight(created))
    return Math.floor(passed / SECONDS_OF_DAY) + 1
  }

  private countDays(seconds: number) {
    return Math.floor((seconds + this.timeZoneOffset) / SECONDS_OF_DAY)
  }

  private getMidnight(seconds: number) {
    return seconds - this.getZeroPassTime(seconds)
  }

  // ---- texts

  singleToDouble(value: number) {
    return value > 9 ? `${value}` : `0${value}`
  }

  /** Hours, minutes and seconds with colons; the hours run past 24. */
  secondsToDateString(seconds: number) {
    return `${this.secondsToDateString3(seconds)}:${this.singleToDouble(seconds % 60)}`
  }

  /** Minutes and seconds in words. */
  secondsToDateString2(seconds: number) {
    return getText(
      'common.timeTips2',
      this.singleToDouble(Math.floor(seconds / 60)),
      this.singleToDouble(seconds % 60),
    )
  }

  /** Hours and minutes with a colon. */
  secondsToDateString3(seconds: number) {
    const hours = Math.floor(seconds / SECONDS_OF_HOUR)
    const minutes = Math.floor(seconds / 60) % 60
    return `${this.singleToDouble(hours)}:${this.singleToDouble(minutes)}`
  }

  /** Minutes and seconds with a colon; the minutes run past 60. */
  secondsToDateString4(seconds: number) {
    return `${this.singleToDouble(Math.floor(seconds / 60))}:${this.singleToDouble(seconds % 60)}`
  }

  /** Hours, minutes and seconds in words, without those that are 0. */
  secondsToDateString5(seconds: number) {
    const parts: [key: string, value: number][] = [
      ['common.timeTips4', Math.floor(seconds / SECONDS_OF_HOUR)],
      ['common.timeTips5', Math.floor(seconds / 60) % 60],
      ['common.timeTips3', seconds % 60],
    ]
    return parts.map(([key, value]) => (value > 0 ? getText(key, value) : '')).join('')
  }

  /** Year, month and day in digits only. */
  dateToString(date: Date) {
    return `${date.getFullYear()}${this.singleToDouble(date.getMonth() + 1)}${this.singleToDouble(date.getDate())}`
  }
}
