import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { MatchAnswer } from '../../../../src/features/events/eventMessages'
import type { Message } from '../../../../src/net/message'
import { copies } from '../../../content/copies'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { findLostInstance } from '../../RunRecord'
import type { World } from '../../World'
import { findBotsByLevel } from '../../world/bots'
import type { Hero } from '../../world/Hero'
import { MatchQueue } from '../copies/MatchQueue'
import { EventInstance, type EventRules, findJoinableInstance, findOpenRun, hasPlayed } from './EventInstance'

/** How long a player waits for others, in milliseconds. */
const MATCH_TIME = 3000
const MATCHES_A_DAY = 3
/** Codes with which `COPY_ENTER` refuses a player. */
export const ALREADY_PLAYED = 5
const NOT_OPEN = 7

interface Match {
  /** Message codes of the requests. */
  start: number
  cancel: number
  answer: Message<{ result: number }>
}

interface EventOptions {
  rules: EventRules
  make(hero: Hero): EventInstance
  /** For events that are entered by matchmaking. The others are entered like any copy. */
  match?: Match
  /** Each player has a place of his own. */
  isSolo?: boolean
  /** The code with which `COPY_ENTER` refuses the player, or 0 if he may enter. */
  findRefusal?(player: ActivePlayer): number
}

const matchesOf = perOwner((_role: Role) => ({ day: 0, counts: new Map<number, number>() }))

export function isOpen(world: World, copyId: number) {
  return findOpenRun(world, copyId) !== undefined
}

/** Adds an event that opens at its hours. Players join those who are already there. */
export function addEvent(
  world: World,
  { rules, make, match, isSolo = false, findRefusal = () => 0 }: EventOptions,
) {
  const { copyId } = rules
  const lead = ({ hero }: ActivePlayer) => {
    const known = findJoinableInstance(hero, copyId, place => !isSolo || place.hasFighter(hero))
    if (!known) freeBots(hero, rules)
    const place = known ?? make(hero)
    place.join(hero)
  }
  world.whenEntering([copyId], player => {
    const reason = findRefusal(player) || (hasPlayed(player.role, copyId) && ALREADY_PLAYED)
    if (!isOpen(world, copyId)) refuseEvent(player)
    else if (reason) refuseEvent(player, reason)
    else lead(player)
  })
  if (match) addMatching(world, copyId, match, lead)
  closeAtEnd(world, copyId)
}

/** If too few bots are free, this closes places that all players have left. */
function freeBots(hero: Hero, { copyId, size }: EventRules) {
  for (const place of [...hero.role.world.zones.instances]) {
    if (findBotsByLevel(hero).length >= size - 1) return
    if (place instanceof EventInstance && place.copyId === copyId && place.canCloseEarly) place.close()
  }
}

/** Closes all places when the event ends, also when a developer skips time. */
export function closeAtEnd(world: World, copyId: number) {
  const events = copies.listEvents(copyId)
  if (events.length === 0) throw new Error(`Give the copy ${copyId} its event in CopyTemplateList.ts`)
  world.eventStateChanged.listen(({ row }, state) => {
    if (state !== 'over' || !events.includes(row.templateId)) return
    for (const place of [...world.zones.instances]) if (place.copyId === copyId) place.close()
  })
}

export function refuseEvent(player: ActivePlayer, reason = NOT_OPEN) {
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(reason)
    out.writeByte(0)
  })
}

/** Number of matches by copy, which begins anew every day. */
function matchesOfToday(role: Role) {
  const matches = matchesOf(role)
  const today = role.world.calendar.midnight()
  if (matches.day !== today) Object.assign(matches, { day: today, counts: new Map() })
  return matches
}

function addMatching(world: World, copyId: number, match: Match, lead: (player: ActivePlayer) => void) {
  const queue = makeMatchQueue(world, copyId, lead)
  world.zones.register(match.start, (_hero, zone, _input, player) => {
    const answer = (result: number) => player.post(match.answer, { result })
    const matches = matchesOfToday(player.role)
    const count = matches.counts.get(copyId) ?? 0
    const isReturning = findLostInstance(player.role, copyId) !== undefined
    if (zone.copyId > 0 || !isOpen(world, copyId)) {
      player.tip('活动未开启')
      answer(MatchAnswer.over)
    } else if (count >= MATCHES_A_DAY && !isReturning) answer(MatchAnswer.spent)
    else {
      answer(MatchAnswer.waiting)
      queue.join(player, () => {
        if (!isReturning) matches.counts.set(copyId, count + 1)
        answer(MatchAnswer.over)
      })
    }
  })
  world.register(match.cancel, player => {
    if (player.isPlaying()) queue.leave(player)
  })
}

/** The queue of players who wait for a match, until the event ends. */
export function makeMatchQueue(world: World, copyId: number, lead: (player: ActivePlayer) => void) {
  const check = (player: ActivePlayer) => {
    const isInTime = isOpen(world, copyId)
    if (!isInTime) refuseEvent(player)
    return isInTime
  }
  return new MatchQueue(world, { patience: MATCH_TIME, check, lead })
}
