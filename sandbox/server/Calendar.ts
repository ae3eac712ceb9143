import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimingActivityTemplateInfo } from '../../src/data/templates/TimingActivityTemplateList'
import type { Player } from './Player'
import { rowsOf } from './rows'
import type { World } from './World'

/** The world's hours are those of its players. */
export const TIME_ZONE = 8
const HOUR = 3600
const DAY = 24 * HOUR
/** Events are announced so long before. */
const NOTICE = HOUR / 2
/** So long a request may be on its way. */
const LATE = 10
/** In seconds, of which clients know 32 bits: they end in January 2038. */
const END = Date.UTC(2038, 0) / 1000

/** The holiday has these until 7 October. */
const HOLIDAY_EVENTS = [20, 32]

/** One run of a timed event. */
export interface Opening {
  row: TimingActivityTemplateInfo
  /** In seconds. */
  from: number
  to: number
  /** Half an hour before it is only announced. */
  isOpen: boolean
}

/** The hours, days and events of a world. */
export class Calendar {
  /** Those that are near or under way. */
  private openings: Opening[]
  /** When the hour began that everybody has heard of. */
  private hour: number
  private cancelHour = () => {}
  private cancelEvent = () => {}

  constructor(private readonly world: World) {
    this.hour = hourOf(this.now - 1)
    this.openings = this.listOpenings()
    this.waitForHour()
    this.waitForEvent()
  }

  /**
   * When today began, or the day of another moment. In seconds, as all that follows. Today is what everybody has heard of:
   * it turns with the records, a second after the clock.
   */
  midnight(seconds = this.hour) {
    return seconds - ((seconds + TIME_ZONE * HOUR) % DAY)
  }

  /** As the tables count it: 1 is Monday, 7 Sunday. */
  weekDay(seconds = this.hour) {
    return new Date((seconds + TIME_ZONE * HOUR) * 1000).getUTCDay() || 7
  }

  /** Today's on this server, which opened on day 1. */
  get openDay() {
    return Math.floor((this.midnight() - this.midnight(this.world.openTime)) / DAY) + 1
  }

  /** What was pressed before midnight may still arrive. */
  get isDayNew() {
    return this.now - this.midnight() < LATE
  }

  // ---- events

  /** The events that are near or under way. */
  listEvents(): readonly Opening[] {
    return this.openings
  }

  /** The run that is under way. */
  findOpen(eventId: number): Opening | undefined {
    return this.openings.find(({ row, isOpen }) => isOpen && row.templateId === eventId)
  }

  // ---- ways through time

  /** Every midnight on the way happens. */
  skipTo(seconds: number) {
    if (!(seconds >= this.now)) throw new RangeError('Time runs forward only')
    if (seconds >= END) throw new RangeError('Time ends with 2037')
    for (let day = this.midnight(this.hour) + DAY; day <= seconds; day += DAY) {
      this.skipClock(day + 1)
      this.beginHour()
    }
    this.skipClock(seconds)
    if (hourOf(this.now) > this.hour) this.beginHour()
    else this.sendDates()
    this.waitForHour()
    this.turnEvents()
    // The clocks of those who play have leapt with the world's, and their copies last as long as before.
    for (const place of this.world.zones.places)
      for (const { player } of place.company) if (player) place.tellTime(player)
  }

  /** From now on this is the server's such day, and every role is as old as the server. */
  openOn(day: number) {
    const openTime = this.midnight() - (day - 1) * DAY
    if (!(day >= 1 && openTime > 0)) throw new RangeError('A server opens on day 1, and after 1970')
    const { world } = this
    world.openTime = openTime
    world.areRolesOld = true
    for (const role of world.roles.values()) role.createTime = world.openTime
  }

  /** To its next opening. */
  skipToEvent(eventId: number) {
    const row = rowsOf(TimingActivityTemplateInfo).find(row => row.templateId === eventId)
    for (let day = this.midnight(); row && day < this.now + 400 * DAY; day += DAY) {
      const opening = this.findOpening(row, day)
      if (opening && opening.from > this.now) return this.skipTo(opening.from)
    }
    throw new RangeError(`no event ${eventId} in sandbox/content/templates/events/calendar.ts`)
  }

  private get now() {
    return this.world.clock.seconds
  }

  private skipClock(seconds: number) {
    const { clock } = this.world
    clock.skip(Math.max(0, seconds * 1000 - clock.now))
  }

  /** A second past each, since the client still counts the old day at midnight itself. */
  private waitForHour() {
    this.cancelHour()
    this.cancelHour = this.wait(this.hour + HOUR + 1, () => {
      this.beginHour()
      this.waitForHour()
    })
  }

  private wait(seconds: number, run: () => void) {
    const { clock } = this.world
    return clock.after(seconds * 1000 - clock.now, run)
  }

  private sendDates() {
    for (const player of this.world.playing()) sendDate(this.world, player)
  }

  private beginHour() {
    const { world } = this
    this.hour = hourOf(this.now)
    this.sendDates()
    world.hour.tell()
    if (this.hour !== this.midnight()) return
    this.turnEvents()
    world.day.tell()
    for (const player of world.playing()) world.ownData.sendDaily(player)
  }

  private listOpenings() {
    const today = this.midnight()
    return rowsOf(TimingActivityTemplateInfo).flatMap(row => {
      const opening = this.findOpening(row, today)
      return opening && this.now >= opening.from - NOTICE && this.now < opening.to ? opening : []
    })
  }

  private findOpening(row: TimingActivityTemplateInfo, midnight: number): Opening | undefined {
    if (!row.day.includes(this.weekDay(midnight))) return
    if (HOLIDAY_EVENTS.includes(row.templateId) && !isBeforeHolidayEnds(midnight)) return
    const from = midnight + row.startTime
    return { row, from, to: midnight + row.endTime, isOpen: this.now >= from }
  }

  private waitForEvent() {
    const today = this.midnight()
    const turns = rowsOf(TimingActivityTemplateInfo).flatMap(row => {
      const { from = 0, to = 0 } = this.findOpening(row, today) ?? {}
      return [from - NOTICE, from, to]
    })
    const next = Math.min(...turns.filter(turn => turn > this.now))
    this.cancelEvent()
    // The new day turns them by itself.
    this.cancelEvent = next < today + DAY ? this.wait(next, () => this.turnEvents()) : () => {}
  }

  /** Who listens hears first what is over. */
  private turnEvents() {
    const { world } = this
    const before = this.openings
    this.openings = this.listOpenings()
    this.waitForEvent()
    const isSame = (one: Opening) => (other: Opening) => one.row === other.row && one.from === other.from
    for (const event of before) {
      if (!this.openings.some(isSame(event))) world.eventTurned.tell(event, 'over')
    }
    for (const event of this.openings) {
      const known = before.find(isSame(event))
      if (known?.isOpen !== event.isOpen) world.eventTurned.tell(event, event.isOpen ? 'open' : 'near')
    }
  }
}

export function sendDate({ clock }: World, player: Player) {
  player.send(ProtocolCodes.SYS_DATE, out => {
    out.writeInt(clock.seconds)
    out.writeShort(TIME_ZONE)
  })
}

const hourOf = (seconds: number) => seconds - (seconds % HOUR)

function isBeforeHolidayEnds(midnight: number) {
  const date = new Date((midnight + TIME_ZONE * HOUR) * 1000)
  return date.getUTCMonth() * 100 + date.getUTCDate() < 908
}
