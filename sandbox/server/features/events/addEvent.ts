import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { MatchState } from '../../../../src/features/events/eventMessages'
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
import { EventInstance, type EventRules, findJoinableInstance } from './EventInstance'
import { hasPlayed, isEventOpen } from './openRun'

const MATCH_WAIT_MS = 3000
const MATCHES_A_DAY = 3

/** Codes with which `COPY_ENTER` refuses a player. The client has a text for each. */
export const EventRefusal = { alreadyPlayed: 5, noLivesLeft: 6, notOpen: 7 } as const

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
  /** Each player has an instance of his own. */
  isSolo?: boolean
  /** One of `EventRefusal`, or undefined if the player may enter. */
  findRefusal?(player: ActivePlayer): number | undefined
}

/** Adds a timed event. A player joins an instance in which others already play, if it has room. */
export function addEvent(world: World, { rules, make, match, isSolo = false, findRefusal }: EventOptions) {
  const { copyId } = rules
  const enter = ({ hero }: ActivePlayer) => {
    const joinable = findJoinableInstance(hero, copyId, instance => !isSolo || instance.hasFighter(hero))
    if (joinable) return joinable.join(hero)
    freeBots(hero, rules)
    make(hero).join(hero)
  }
  world.whenEntering([copyId], player => {
    if (!isEventOpen(world, copyId)) return refuseEventEntry(player, EventRefusal.notOpen)
    const refusal = findRefusal?.(player)
    if (refusal) refuseEventEntry(player, refusal)
    else if (hasPlayed(player.role, copyId)) refuseEventEntry(player, EventRefusal.alreadyPlayed)
    else enter(player)
  })
  if (match) addMatchmaking(world, copyId, match, enter)
  closeAtEnd(world, copyId)
}

/**
 * Bots stay in an instance to which players may still return. This closes such instances if too few other bots are free
 * for the new one.
 */
function freeBots(hero: Hero, { copyId, size }: EventRules) {
  for (const instance of [...hero.role.world.zones.instances]) {
    if (findBotsByLevel(hero).length >= size - 1) return
    const isSameEvent = instance instanceof EventInstance && instance.copyId === copyId
    if (isSameEvent && instance.canCloseEarly) instance.close()
  }
}

/** Closes all instances when the event ends, also when a developer skips time. */
export function closeAtEnd(world: World, copyId: number) {
  const eventIds = copies.listEvents(copyId)
  if (eventIds.length === 0) throw new Error(`Give the copy ${copyId} its event in CopyTemplateList.ts`)
  world.eventStateChanged.listen(({ row }, state) => {
    if (state !== 'over' || !eventIds.includes(row.templateId)) return
    for (const instance of [...world.zones.instances]) if (instance.copyId === copyId) instance.close()
  })
}

export function refuseEventEntry(player: ActivePlayer, refusal: number) {
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(refusal)
    out.writeByte(0)
  })
}

// ---- matchmaking

function addMatchmaking(world: World, copyId: number, match: Match, enter: (player: ActivePlayer) => void) {
  const queue = makeMatchQueue(world, copyId, enter)
  world.zones.register(match.start, (_hero, zone, _input, player) => {
    // `MatchState.over` closes the client's waiting panel: the event is not open, or a match was found.
    const sendAnswer = (result: number) => player.post(match.answer, { result })
    if (zone.copyId > 0 || !isEventOpen(world, copyId)) {
      player.tip('活动未开启')
      return sendAnswer(MatchState.over)
    }
    const matches = matchesOfToday(player.role)
    const count = matches.countByCopy.get(copyId) ?? 0
    // A player who returns after a lost connection does not start another match.
    const isReturning = findLostInstance(player.role, copyId) !== undefined
    if (count >= MATCHES_A_DAY && !isReturning) return sendAnswer(MatchState.noEntryLeft)
    sendAnswer(MatchState.searching)
    queue.join(player, () => {
      if (!isReturning) matches.countByCopy.set(copyId, count + 1)
      sendAnswer(MatchState.over)
    })
  })
  world.answerCode(match.cancel, player => queue.leave(player))
}

const matchCountsOf = perOwner((_role: Role) => ({ midnight: 0, countByCopy: new Map<number, number>() }))

/** How many matches the role has started today, by copy. */
function matchesOfToday(role: Role) {
  const matches = matchCountsOf(role)
  const midnight = role.world.calendar.midnight()
  if (matches.midnight !== midnight) Object.assign(matches, { midnight, countByCopy: new Map() })
  return matches
}

/** The queue of players who wait for a match, until the event ends. */
export function makeMatchQueue(world: World, copyId: number, enter: (player: ActivePlayer) => void) {
  const checkEntry = (player: ActivePlayer) => {
    const isOpen = isEventOpen(world, copyId)
    if (!isOpen) refuseEventEntry(player, EventRefusal.notOpen)
    return isOpen
  }
  return new MatchQueue(world, { waitMs: MATCH_WAIT_MS, checkEntry, enter })
}
