import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { holidaySignReply } from './welfareMessages'

/** `Date` counts months from 0. */
const OCTOBER = 9
/** The holiday ends when this day of October begins. */
const HOLIDAY_END_DAY = 8
/** The holiday's sign-in ends when this day of October begins. */
const SIGN_IN_END_DAY = 14

/** The yearly National Day holiday, and the player's sign-in during it. */
export class HolidayInfo extends EventDispatcher {
  /** The state of each sign-in day, counted from 1. In state 1 the day's gift can be claimed. */
  readonly holidaySignRecord = new Map<number, number>()
  /** How many sign-in days the player has reached. */
  loginDays = 0

  /** Reads the states of sign-in days. Days that the message does not list keep their state. */
  signRecordUpdate(bytes: ByteArray) {
    const { days } = holidaySignReply.read(bytes)
    this.loginDays = days.length
    for (const { day, state } of days) this.holidaySignRecord.set(day, state)
    this.tell(EventNames.holiday_signInfoUpdate)
  }

  /** Whether the sign-in is open. Servers that opened after the holiday have none. */
  getSignIsShow() {
    const { serverTime, openServerTime } = gameData
    const today = serverTime.getZoneDate()
    const isOpen = today.getUTCMonth() === OCTOBER && today.getUTCDate() < SIGN_IN_END_DAY
    return isOpen && isBeforeHolidayEnd(serverTime.getZoneDate(openServerTime))
  }

  /** Seconds until this year's sign-in ends. */
  getSignTimeLeft() {
    const now = gameData.serverTime.getZoneDate()
    return (Date.UTC(now.getUTCFullYear(), OCTOBER, SIGN_IN_END_DAY) - now.getTime()) / 1000
  }

  /** Whether the double rewards are announced: from January 1 until the end of the holiday. */
  getDoubleIsShow() {
    return isBeforeHolidayEnd(gameData.serverTime.getZoneDate())
  }

  clearData() {
    this.holidaySignRecord.clear()
    this.loginDays = 0
  }
}

/** Whether the date lies before the end of its own year's holiday. */
function isBeforeHolidayEnd(date: Date) {
  const month = date.getUTCMonth()
  return month < OCTOBER || (month === OCTOBER && date.getUTCDate() < HOLIDAY_END_DAY)
}
