import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { MatchAnswer } from '../../../../src/features/events/eventMessages'
import type { Message } from '../../../../src/net/message'
import { keep } from '../../keep'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { findLostPlace } from '../../RunRecord'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'
import { Search } from '../copies/Search'
import { type EventPlace, type EventRules, findRun, findSeat, hasPlayed } from './EventPlace'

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

type Hours = Pick<EventRules, 'eventIds'>

export function isOpen(world: World, event: Hours) {
  return findRun(world, event) !== undefined
}

/** An event that opens at its hour: whoever comes joins those who are there. */
export function addEvent(
  world: World,
  { rules, make, match, isSolo = false, refuse = () => 0 }: EventOptions,
) {
  const { copyId } = rules
  const lead = ({ hero }: Playing) => {
    const place = findSeat(hero, copyId, place => !isSolo || place.knows(hero)) ?? make(hero)
    place.join(hero)
  }
  world.whenEntering([copyId], player => {
    const reason = refuse(player) || (hasPlayed(player.role, rules) && PLAYED)
    if (!isOpen(world, rules)) refuseEvent(player)
    else if (reason) refuseEvent(player, reason)
    else lead(player)
  })
  if (match) addMatch(world, rules, match, lead)
  endWithHour(world, rules)
}

/** Also when developers skip the rest of it. */
export function endWithHour(world: World, { copyId, eventIds }: Pick<EventRules, 'copyId' | 'eventIds'>) {
  world.eventTurned.follow(({ row }, state) => {
    if (state !== 'over' || !eventIds.includes(row.templateId)) return
    for (const place of [...world.zones.places]) if (place.copyId === copyId) place.close()
  })
}

export function refuseEvent(player: Playing, reason = NOT_OPEN) {
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(reason)
    out.writeByte(0)
  })
}

function addMatch(world: World, rules: EventRules, match: Match, lead: (player: Playing) => void) {
  const search = makeSearch(world, rules, lead)
  world.zones.register(match.start, (_hero, zone, _input, player) => {
    const answer = (result: number) => player.post(match.answer, { result })
    const matches = matchesOf(player.role)
    const today = world.calendar.midnight()
    if (matches.day !== today) Object.assign(matches, { day: today, counts: new Map() })
    const count = matches.counts.get(rules.copyId) ?? 0
    const isAwaited = findLostPlace(player.role, rules.copyId) !== undefined
    if (zone.copyId > 0 || !isOpen(world, rules)) {
      player.tip('活动未开启')
      answer(MatchAnswer.over)
    } else if (count >= MATCHES_A_DAY && !isAwaited) answer(MatchAnswer.spent)
    else {
      answer(MatchAnswer.waiting)
      search.join(player, () => {
        if (!isAwaited) matches.counts.set(rules.copyId, count + 1)
        answer(MatchAnswer.over)
      })
    }
  })
  world.register(match.cancel, player => {
    if (player.isPlaying()) search.leave(player)
  })
}

/** Those who wait for a match, until the event is over. */
export function makeSearch(world: World, event: Hours, lead: (player: Playing) => void) {
  const check = (player: Playing) => {
    const isInTime = isOpen(world, event)
    if (!isInTime) refuseEvent(player)
    return isInTime
  }
  return new Search(world, { patience: MATCH_TIME, check, lead })
}
