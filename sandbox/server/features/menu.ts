import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { TimeType } from '../../../src/features/hud/ActivityIconInfo'
import { activityIconsReply, timingIconReply } from '../../../src/features/hud/activityIconMessages'
import type { Opening } from '../Calendar'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { World } from '../World'

const DAY = 86400
const THURSDAY = 4
const SATURDAY = 6
const MONDAY_AFTER = 8

/** Kills that follow each other within this time are a streak, in milliseconds. */
const STREAK_TIME = 10_000

const streakOf = perOwner((_player: ActivePlayer) => ({ count: 0, cancel() {} }))

/** The menu's icons for events and offers, and the number of kills in a row. */
export default function addMenu(world: World) {
  const sendOffers = (player: ActivePlayer) => player.post(activityIconsReply, { icons: listOffers(world) })
  const sendEvent = (player: ActivePlayer, { row, from, to }: Opening) => {
    const midnight = world.calendar.midnight(from)
    const isOpen = world.clock.seconds >= from
    player.post(timingIconReply, {
      type: row.templateId,
      timeType: isOpen ? TimeType.open : TimeType.announced,
      startTime: row.startTime,
      endTime: (isOpen ? to : from) - midnight,
    })
  }
  world.entered.listen(player => {
    sendOffers(player)
    for (const event of world.calendar.listEvents()) sendEvent(player, event)
  })
  world.dayBegan.listen(() => {
    for (const player of world.activePlayers()) sendOffers(player)
  })
  // The client counts down to the end by itself, unless a developer has skipped the whole event. A new day removes all
  // icons.
  world.eventStateChanged.listen((event, state) => {
    const isSkipped = !event.isOpen && event.from >= world.calendar.midnight()
    if (state !== 'over' || isSkipped) for (const player of world.activePlayers()) sendEvent(player, event)
  })
  world.deedDone.listen((player, deed) => {
    if (deed === 'kill') countKill(world, player)
  })
}

export const areCopiesDoubled = (weekDay: number) => weekDay >= SATURDAY

/** An offer ends at midnight after its last day. The first one exists only on the server's first day. */
function listOffers({ calendar }: World) {
  const weekDay = calendar.weekDay()
  const until = (day: number) => calendar.midnight() + (day - weekDay) * DAY
  const roundEnd = weekDay < THURSDAY ? until(THURSDAY) : until(MONDAY_AFTER)
  return [
    { type: TimedEvent.prePay, isShow: calendar.serverDay === 1, endTime: until(weekDay + 1) },
    { type: TimedEvent.doubleCopies, isShow: areCopiesDoubled(weekDay), endTime: until(MONDAY_AFTER) },
    { type: TimedEvent.luckyTreasure, isShow: true, endTime: roundEnd },
    { type: TimedEvent.clubTreasures, isShow: true, endTime: until(MONDAY_AFTER) },
  ]
}

function countKill(world: World, player: ActivePlayer) {
  const streak = streakOf(player)
  const tell = (count: number) => {
    streak.count = count
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(count))
  }
  streak.cancel()
  streak.cancel = world.clock.after(STREAK_TIME, () => tell(0))
  tell(streak.count + 1)
}
