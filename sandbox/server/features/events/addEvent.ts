import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { MatchAnswer } from '../../../../src/features/events/eventMessages'
import type { Message } from '../../../../src/net/message'
import { copies } from '../../../content/copies'
import { keep } from '../../keep'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { findLostPlace } from '../../RunRecord'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'
import { findPeers } from '../../world/wayfarers'
import { Search } from '../copies/Search'
import { EventPlace, type EventRules, findRun, findSeat, hasPlayed } from './EventPlace'

/** So long somebody waits for others, in milliseconds. */
const MATCH_TIME = 3000
const MATCHES_A_DAY = 3
/** Why `COPY_ENTER` does not let somebody in. */
export const PLAYED = 5
const NOT_OPEN = 7

interface Match {
  /** The codes of the requests. */
  start: number
  cancel: number
  answer: Message<{ result: number }>
}

interface EventOptions {
  rules: EventRules
  make(hero: Hero): EventPlace
  /** Some are entered by a match; the others by their copy. */
  match?: Match
  /** Everybody plays for himself. */
  isSolo?: boolean
  /** Why he may not enter, as `COPY_ENTER` tells it; 0 when he may. */
  refuse?(player: Playing): number
}

const matchesOf = keep((_role: Role) => ({ day: 0, counts: new Map<number, number>() }))

export function isOpen(world: World, copyId: number) {
  return findRun(world, copyId) !== undefined
}

/** An event that opens at its hour: whoever comes joins those who are there. */
export function addEvent(
  world: World,
  { rules, make, match, isSolo = false, refuse = () => 0 }: EventOptions,
) {
  const { copyId } = rules
  const lead = ({ hero }: Playing) => {
    const seat = findSeat(hero, copyId, place => !isSolo || place.knows(hero))
    if (!seat) freeWayfarers(hero, rules)
    const place = seat ?? make(hero)
    place.join(hero)
  }
  world.whenEntering([copyId], player => {
    const reason = refuse(player) || (hasPlayed(player.role, copyId) && PLAYED)
    if (!isOpen(world, copyId)) refuseEvent(player)
    else if (reason) refuseEvent(player, reason)
    else lead(player)
  })
  if (match) addMatch(world, copyId, match, lead)
  endWithHour(world, copyId)
}

/** There are two dozen: where too few are free, those come who wait in places that all players have left. */
function freeWayfarers(hero: Hero, { copyId, size }: EventRules) {
  for (const place of [...hero.role.world.zones.places]) {
    if (findPeers(hero).length >= size - 1) return
    if (place instanceof EventPlace && place.copyId === copyId && place.isForsaken) place.close()
  }
}

/** Also when developers skip the rest of it. */
export function endWithHour(world: World, copyId: number) {
  const events = copies.listEvents(copyId)
  if (events.length === 0) throw new Error(`Give the copy ${copyId} its event in CopyTemplateList.ts`)
  world.eventTurned.follow(({ row }, state) => {
    if (state !== 'over' || !events.includes(row.templateId)) return
    for (const place of [...world.zones.places]) if (place.copyId === copyId) place.close()
  })
}

export function refuseEvent(player: Playing, reason = NOT_OPEN) {
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(reason)
    out.writeByte(0)
  })
}

function addMatch(world: World, copyId: number, match: Match, lead: (player: Playing) => void) {
  const search = makeSearch(world, copyId, lead)
  world.zones.register(match.start, (_hero, zone, _input, player) => {
    const answer = (result: number) => player.post(match.answer, { result })
    const matches = matchesOf(player.role)
    const today = world.calendar.midnight()
    if (matches.day !== today) Object.assign(matches, { day: today, counts: new Map() })
    const count = matches.counts.get(copyId) ?? 0
    const isAwaited = findLostPlace(player.role, copyId) !== undefined
    if (zone.copyId > 0 || !isOpen(world, copyId)) {
      player.tip('活动未开启')
      answer(MatchAnswer.over)
    } else if (count >= MATCHES_A_DAY && !isAwaited) answer(MatchAnswer.spent)
    else {
      answer(MatchAnswer.waiting)
      search.join(player, () => {
        if (!isAwaited) matches.counts.set(copyId, count + 1)
        answer(MatchAnswer.over)
      })
    }
  })
  world.register(match.cancel, player => {
    if (player.isPlaying()) search.leave(player)
  })
}

/** Those who wait for a match, until the event is over. */
export function makeSearch(world: World, copyId: number, lead: (player: Playing) => void) {
  const check = (player: Playing) => {
    const isInTime = isOpen(world, copyId)
    if (!isInTime) refuseEvent(player)
    return isInTime
  }
  return new Search(world, { patience: MATCH_TIME, check, lead })
}
