import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { TimeType } from '../../../src/features/hud/ActivityIconInfo'
import { activityIconsReply, timingIconReply } from '../../../src/features/hud/activityIconMessages'
import type { Opening } from '../Calendar'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { World } from '../World'

const DAY = 86400
const THURSDAY = 4
const SATURDAY = 6
const MONDAY_AFTER = 8

/** Kills that follow each other within so many milliseconds are a streak. */
const STREAK_TIME = 10_000

const streakOf = keep((_player: Playing) => ({ count: 0, cancel() {} }))

/** What the menu shows of events and offers, and the kills in a row beside it. */
export default function addMenu(world: World) {
  const sendOffers = (player: Playing) => player.post(activityIconsReply, { icons: listOffers(world) })
  const sendEvent = (player: Playing, { row, from, to }: Opening) => {
    const midnight = world.calendar.midnight(from)
    const isOpen = world.clock.seconds >= from
    player.post(timingIconReply, {
      type: row.templateId,
      timeType: isOpen ? TimeType.open : TimeType.announced,
      startTime: row.startTime,
      endTime: (isOpen ? to : from) - midnight,
    })
  }
  world.entered.follow(player => {
    sendOffers(player)
    for (const event of world.calendar.listEvents()) sendEvent(player, event)
  })
  world.day.follow(() => {
    for (const player of world.playing()) sendOffers(player)
  })
  // At its end the client has counted, unless developers have skipped all of it. A new day takes all icons away.
  world.eventTurned.follow((event, state) => {
    const isSkipped = !event.isOpen && event.from >= world.calendar.midnight()
    if (state !== 'over' || isSkipped) for (const player of world.playing()) sendEvent(player, event)
  })
  world.done.follow((player, deed) => {
    if (deed === 'kill') countKill(world, player)
  })
}

export const areCopiesDoubled = (weekDay: number) => weekDay >= SATURDAY

/** Each is over at the midnight that ends its last day; the server's first day has one of its own. */
function listOffers({ calendar }: World) {
  const weekDay = calendar.weekDay()
  const until = (day: number) => calendar.midnight() + (day - weekDay) * DAY
  const roundEnd = weekDay < THURSDAY ? until(THURSDAY) : until(MONDAY_AFTER)
  return [
    { type: TimedEvent.prePay, isShow: calendar.openDay === 1, endTime: until(weekDay + 1) },
    { type: TimedEvent.doubleCopies, isShow: areCopiesDoubled(weekDay), endTime: until(MONDAY_AFTER) },
    { type: TimedEvent.luckyTreasure, isShow: true, endTime: roundEnd },
    { type: TimedEvent.clubTreasures, isShow: true, endTime: until(MONDAY_AFTER) },
  ]
}

function countKill(world: World, player: Playing) {
  const streak = streakOf(player)
  const tell = (count: number) => {
    streak.count = count
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(count))
  }
  streak.cancel()
  streak.cancel = world.clock.after(STREAK_TIME, () => tell(0))
  tell(streak.count + 1)
}
