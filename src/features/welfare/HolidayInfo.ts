import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { holidaySignReply } from './welfareMessages'

/** `Date` counts months from 0. */
const OCTOBER = 9
/** The first day of the month after the holiday. */
const HOLIDAY_END = 8
/** The first day of the month after the holiday's sign-in, which lasts longer. */
const SIGN_END = 14

/** The yearly National Day holiday, and the player's sign-in during it. */
export class HolidayInfo extends EventDispatcher {
  /** The state of each sign-in day, counted from 1. In state 1 the day's gift can be claimed. */
  readonly holidaySignRecord = new Map<number, number>()
  /** How many sign-in days the player has reached. */
  loginDays = 0

  /** Days that are not listed stay as they are. */
  signRecordUpdate(bytes: ByteArray) {
    const { days } = holidaySignReply.read(bytes)
    this.loginDays = days.length
    for (const { day, state } of days) this.holidaySignRecord.set(day, state)
    this.tell(EventNames.holiday_signInfoUpdate)
  }

  /** Whether the sign-in is open. Servers that opened after the holiday have none. */
  getSignIsShow() {
    const today = gameData.serverTime.getZoneDate()
    const isOn = today.getUTCMonth() === OCTOBER && today.getUTCDate() < SIGN_END
    return isOn && isBeforeHolidayEnd(gameData.serverTime.getZoneDate(gameData.openServerTime))
  }

  /** Seconds until this year's sign-in ends. */
  getSignTimeLeft() {
    const now = gameData.serverTime.getZoneDate()
    return (Date.UTC(now.getUTCFullYear(), OCTOBER, SIGN_END) - now.getTime()) / 1000
  }

  getDoubleIsShow() {
    return isBeforeHolidayEnd(gameData.serverTime.getZoneDate())
  }

  clearData() {
    this.holidaySignRecord.clear()
    this.loginDays = 0
  }
}

function isBeforeHolidayEnd(date: Date) {
  return date.getUTCMonth() < OCTOBER || (date.getUTCMonth() === OCTOBER && date.getUTCDate() < HOLIDAY_END)
}
