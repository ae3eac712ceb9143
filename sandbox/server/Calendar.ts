import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { TimingActivityTemplateInfo } from '../../src/data/templates/TimingActivityTemplateList'
import { DAY, HOUR } from './Clock'
import type { Player } from './Player'
import { rowsOf } from './rows'
import type { World } from './World'

/** The players' time zone, in hours from UTC. */
export const TIME_ZONE = 8
// Times and durations are in seconds.

/** How long before its start an event is announced. */
const ANNOUNCEMENT_TIME = HOUR / 2
/** How long a request may take to arrive. */
const MAX_REQUEST_DELAY = 10
/**
 * At midnight itself the client still shows the old day, so the server begins each hour and each day one second late.
 */
const HOUR_DELAY = 1
/** Clients store seconds in 32 bits, which end in January 2038. */
const MAX_TIME = Date.UTC(2038, 0) / 1000
/** How far ahead to look for the next opening of an event. None of them pauses for longer. */
const MAX_DAYS_UNTIL_EVENT = 400

/** Each year these events are held from 1 January until the National Day holiday ends on 7 October. */
const HOLIDAY_EVENTS: readonly number[] = [TimedEvent.peoplesBoss, TimedEvent.eveningBoss]
/** Dates count months from 0. */
const OCTOBER = 9

/** One run of a timed event. */
export interface Opening {
  row: TimingActivityTemplateInfo
  from: number
  to: number
  /** False during the half hour in which the event is only announced. */
  isOpen: boolean
}

/** Hours, days and timed events. */
export class Calendar {
  /** The events that are announced or open. */
  private openings: Opening[]
  /** The start of the present hour, in seconds. Like midnight, it changes one second late. */
  private hourStart: number
  private cancelHourTimer = () => {}
  private cancelEventTimer = () => {}

  constructor(private readonly world: World) {
    this.hourStart = startOfHour(this.now - HOUR_DELAY)
    this.openings = this.listOpenings()
    this.scheduleNextHour()
    this.scheduleEventUpdate()
  }

  /**
   * The midnight before this moment. Today's midnight by default: it changes one second late, together with all daily
   * counters.
   */
  midnight(seconds = this.hourStart) {
    return seconds - ((seconds + TIME_ZONE * HOUR) % DAY)
  }

  /** From 1 (Monday) to 7 (Sunday), as in the tables. */
  weekDay(seconds = this.hourStart) {
    return localDate(seconds).getUTCDay() || 7
  }

  /** Days since the server opened. The first is day 1. */
  get serverDay() {
    return Math.floor((this.midnight() - this.midnight(this.world.openTime)) / DAY) + 1
  }

  /** True in the first seconds of a day, when requests sent before midnight may still arrive. */
  get hasDayJustBegun() {
    return this.now - this.midnight() < MAX_REQUEST_DELAY
  }

  // ---- events

  /** The events that are announced or open. */
  listEvents(): readonly Opening[] {
    return this.openings
  }

  /** The present run of an event, if it is open. */
  findOpenEvent(eventId: number): Opening | undefined {
    return this.openings.find(({ row, isOpen }) => isOpen && row.templateId === eventId)
  }

  // ---- skipping time

  /** Skips time. Every midnight on the way is handled like any other. */
  skipTo(seconds: number) {
    if (!(seconds >= this.now)) throw new RangeError('Time runs forward only')
    if (seconds >= MAX_TIME) throw new RangeError('Time ends with 2037')
    this.beginDaysUntil(seconds)
    this.skipClock(seconds)
    const hasHourBegun = startOfHour(this.now) > this.hourStart
    if (hasHourBegun) this.beginHour()
    else this.sendDateToAll()
    this.scheduleNextHour()
    this.updateEvents()
    this.correctCountdowns()
  }

  private beginDaysUntil(seconds: number) {
    for (let midnight = this.midnight() + DAY; midnight <= seconds; midnight += DAY) {
      this.skipClock(midnight + HOUR_DELAY)
      this.beginHour()
    }
  }

  /**
   * Sends the remaining time of all copies again. Skipped time does not shorten them, but the clients' countdowns have
   * jumped.
   */
  private correctCountdowns() {
    for (const instance of this.world.zones.instances)
      for (const { player } of instance.participants) if (player) instance.sendTime(player)
  }

  /** Makes today the given day of the server, and all roles as old as the server. */
  setServerDay(day: number) {
    const openTime = this.midnight() - (day - 1) * DAY
    if (!(day >= 1 && openTime > 0)) throw new RangeError('A server opens on day 1, and after 1970')
    const { world } = this
    world.openTime = openTime
    world.areNewRolesBackdated = true
    for (const role of world.roles.values()) role.createTime = world.openTime
  }

  /** Skips to the next opening of the event. */
  skipToEvent(eventId: number) {
    const row = rowsOf(TimingActivityTemplateInfo).find(({ templateId }) => templateId === eventId)
    const start = row && this.findNextStart(row)
    if (!start) throw new RangeError(`no event ${eventId} in sandbox/content/templates/events/calendar.ts`)
    this.skipTo(start)
  }

  private findNextStart(row: TimingActivityTemplateInfo) {
    const today = this.midnight()
    for (let day = 0; day < MAX_DAYS_UNTIL_EVENT; day++) {
      const opening = this.findOpening(row, today + day * DAY)
      if (opening && opening.from > this.now) return opening.from
    }
  }

  private get now() {
    return this.world.clock.seconds
  }

  private skipClock(seconds: number) {
    const { clock } = this.world
    clock.skip(Math.max(0, seconds * 1000 - clock.now))
  }

  private scheduleNextHour() {
    this.cancelHourTimer()
    this.cancelHourTimer = this.runAt(this.hourStart + HOUR + HOUR_DELAY, () => {
      this.beginHour()
      this.scheduleNextHour()
    })
  }

  private runAt(seconds: number, run: () => void) {
    const { clock } = this.world
    return clock.after(seconds * 1000 - clock.now, run)
  }

  private sendDateToAll() {
    for (const player of this.world.activePlayers()) sendDate(this.world, player)
  }

  private beginHour() {
    const { world } = this
    this.hourStart = startOfHour(this.now)
    this.sendDateToAll()
    world.hourBegan.emit()
    if (this.hourStart === this.midnight()) this.beginDay()
  }

  private beginDay() {
    const { world } = this
    this.updateEvents()
    world.dayEnded.emit()
    world.dayBegan.emit()
    for (const player of world.activePlayers()) world.loginData.sendDaily(player)
  }

  private listOpenings() {
    const today = this.midnight()
    return rowsOf(TimingActivityTemplateInfo).flatMap(row => {
      const opening = this.findOpening(row, today)
      return opening && this.now >= opening.from - ANNOUNCEMENT_TIME && this.now < opening.to ? opening : []
    })
  }

  /** The run of an event on the day that begins at this midnight. */
  private findOpening(row: TimingActivityTemplateInfo, midnight: number): Opening | undefined {
    if (!row.day.includes(this.weekDay(midnight))) return
    if (HOLIDAY_EVENTS.includes(row.templateId) && isAfterHoliday(midnight)) return
    const from = midnight + row.startTime
    return { row, from, to: midnight + row.endTime, isOpen: this.now >= from }
  }

  /** Schedules the next moment at which an event is announced, opens or ends. */
  private scheduleEventUpdate() {
    const today = this.midnight()
    const changeTimes = rowsOf(TimingActivityTemplateInfo).flatMap(row => {
      const opening = this.findOpening(row, today)
      return opening ? [opening.from - ANNOUNCEMENT_TIME, opening.from, opening.to] : []
    })
    const next = Math.min(...changeTimes.filter(time => time > this.now))
    this.cancelEventTimer()
    // No timer is needed for midnight, when the events are updated anyway.
    const isBeforeMidnight = next < today + DAY
    if (isBeforeMidnight) this.cancelEventTimer = this.runAt(next, () => this.updateEvents())
  }

  /** Reports the events that have ended before those that have started. */
  private updateEvents() {
    const { world } = this
    const before = this.openings
    this.openings = this.listOpenings()
    this.scheduleEventUpdate()
    for (const opening of before) {
      if (!findSameRun(this.openings, opening)) world.eventStateChanged.emit(opening, 'over')
    }
    for (const opening of this.openings) {
      const wasOpen = findSameRun(before, opening)?.isOpen
      if (wasOpen !== opening.isOpen) world.eventStateChanged.emit(opening, opening.isOpen ? 'open' : 'near')
    }
  }
}

export function sendDate({ clock }: World, player: Player) {
  player.send(ProtocolCodes.SYS_DATE, out => {
    out.writeInt(clock.seconds)
    out.writeShort(TIME_ZONE)
  })
}

const startOfHour = (seconds: number) => seconds - (seconds % HOUR)

/** The players' date and time, as if they were in UTC. */
export const localDate = (seconds: number) => new Date((seconds + TIME_ZONE * HOUR) * 1000)

/** Whether the National Day holiday in the year of this date is over. */
export function isAfterHoliday(seconds: number) {
  const date = localDate(seconds)
  return date.getTime() >= Date.UTC(date.getUTCFullYear(), OCTOBER, 8)
}

function findSameRun(openings: readonly Opening[], { row, from }: Opening) {
  return openings.find(other => other.row === row && other.from === from)
}
