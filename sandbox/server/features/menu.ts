import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { EventPhase } from '../../../src/features/hud/ActivityIconInfo'
import { activityIconsReply, timingIconReply } from '../../../src/features/hud/activityIconMessages'
import type { Opening } from '../Calendar'
import { DAY } from '../Clock'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { World } from '../World'

const THURSDAY = 4
const SATURDAY = 6
const SUNDAY = 7

/** Kills that follow each other within this time are a streak. */
const STREAK_WINDOW_MS = 10_000

const killStreakOf = perOwner((_player: ActivePlayer) => ({ kills: 0, cancelEnd() {} }))

/** The menu's icons for timed events and daily activities, and the number of kills in a row. */
export default function addMenu(world: World) {
  world.playerEntered.listen(player => {
    sendActivityIcons(player)
    for (const opening of world.calendar.listEvents()) sendEventIcon(player, opening)
  })
  world.dayBegan.listen(() => {
    for (const player of world.activePlayers()) sendActivityIcons(player)
  })
  world.eventStateChanged.listen((opening, state) => {
    if (state === 'over' && !wasSkipped(world, opening)) return
    for (const player of world.activePlayers()) sendEventIcon(player, opening)
  })
  world.actionDone.listen((player, action) => {
    if (action === 'kill') countKill(player)
  })
}

// ---- events

/**
 * Whether a developer has skipped a whole event of today, so that it is over without having been open. Otherwise the
 * client removes the icon by itself: when its countdown ends, or with the new day.
 */
function wasSkipped({ calendar }: World, { isOpen, from }: Opening) {
  return !isOpen && from >= calendar.midnight()
}

function sendEventIcon(player: ActivePlayer, { row, from, to }: Opening) {
  const { calendar, clock } = player.role.world
  const isOpen = clock.seconds >= from
  const countdownEnd = isOpen ? to : from
  player.post(timingIconReply, {
    type: row.templateId,
    timeType: isOpen ? EventPhase.open : EventPhase.announced,
    startTime: row.startTime,
    endTime: countdownEnd - calendar.midnight(from),
  })
}

// ---- activities of the day

export const areCopyRewardsDoubled = (weekDay: number) => weekDay >= SATURDAY

function sendActivityIcons(player: ActivePlayer) {
  const { calendar } = player.role.world
  const today = calendar.weekDay()
  const endOf = (weekDay: number) => calendar.midnight() + (weekDay - today + 1) * DAY
  const lastDayOfRound = today < THURSDAY ? THURSDAY - 1 : SUNDAY
  player.post(activityIconsReply, {
    icons: [
      { type: TimedEvent.prePay, isShow: calendar.serverDay === 1, endTime: endOf(today) },
      { type: TimedEvent.doubleCopies, isShow: areCopyRewardsDoubled(today), endTime: endOf(SUNDAY) },
      { type: TimedEvent.luckyTreasure, isShow: true, endTime: endOf(lastDayOfRound) },
      { type: TimedEvent.clubTreasures, isShow: true, endTime: endOf(SUNDAY) },
    ],
  })
}

// ---- kills in a row

function countKill(player: ActivePlayer) {
  const streak = killStreakOf(player)
  const setKills = (kills: number) => {
    streak.kills = kills
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(kills))
  }
  streak.cancelEnd()
  streak.cancelEnd = player.role.world.clock.after(STREAK_WINDOW_MS, () => setKills(0))
  setKills(streak.kills + 1)
}
