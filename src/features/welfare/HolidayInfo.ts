import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { holidaySignReply } from './welfareMessages'

/** October, as dates count months. */
const MONTH = 9
/** The holiday is over by then, and its sign-in by the other day. */
const END = 8
const SIGN_END = 14

/** The National Day holiday, which comes every year. */
export class HolidayInfo extends EventDispatcher {
  /** By day of the sign-in, from 1 on: 1 can be claimed. */
  readonly holidaySignRecord = new Map<number, number>()
  /** How many days of it the player has reached. */
  loginDays = 0

  /** Days that are not named stay as they are. */
  signRecordUpdate(bytes: ByteArray) {
    const { days } = holidaySignReply.read(bytes)
    this.loginDays = days.length
    for (const { day, state } of days) this.holidaySignRecord.set(day, state)
    this.tell(EventNames.holiday_signInfoUpdate)
  }

  /** Only on servers that were there for the holiday. */
  getSignIsShow() {
    const today = gameData.serverTime.getZoneDate()
    const isOn = today.getUTCMonth() === MONTH && today.getUTCDate() < SIGN_END
    return isOn && isBeforeEnd(gameData.serverTime.getZoneDate(gameData.openServerTime))
  }

  /** Of this year's sign-in, in seconds. */
  getSignTimeLeft() {
    const now = gameData.serverTime.getZoneDate()
    return (Date.UTC(now.getUTCFullYear(), MONTH, SIGN_END) - now.getTime()) / 1000
  }

  getDoubleIsShow() {
    return isBeforeEnd(gameData.serverTime.getZoneDate())
  }

  clearData() {
    this.holidaySignRecord.clear()
    this.loginDays = 0
  }
}

function isBeforeEnd(date: Date) {
  return date.getUTCMonth() < MONTH || (date.getUTCMonth() === MONTH && date.getUTCDate() < END)
}
