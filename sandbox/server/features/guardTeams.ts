import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { startMatchRequest } from '../../../src/features/copy/copyMessages'
import { TeamKind } from '../../../src/features/copy/teamMessages'
import { copies } from '../../content/copies'
import type { ActivePlayer } from '../Player'
import { findLostInstance } from '../RunRecord'
import type { World } from '../World'
import { findBotsByLevel } from '../world/bots'
import type { Hero } from '../world/Hero'
import { refuseEntry } from '../world/travel'
import { admitHeroes } from './copies/enter'
import { FairyGuard } from './copies/FairyGuard'
import { MatchQueue } from './copies/MatchQueue'
import { findRefusal, mayEnter } from './copies/mayEnter'
import { TEAM_SIZE, teamsOf } from './copies/Teams'

const COPY_ID = copies.SHOUHU_COPYID
/** After this time bots replace missing players. */
const MATCH_WAIT_MS = 10_000

/** Three players guard the fairy: friends, or strangers whom the server matches. */
export default function addGuardTeams(world: World) {
  const queue: MatchQueue = new MatchQueue(world, {
    waitMs: MATCH_WAIT_MS,
    checkEntry,
    enter: player => startMatch(player, queue),
  })
  world.zones.answer(startMatchRequest, (_hero, _zone, { copyId }, player) => {
    if (copyId === COPY_ID && checkEntry(player)) joinQueue(player, queue)
  })
  world.answerCode(ProtocolCodes.COPY_ENDMATCH, player => queue.leave(player))
  world.answerCode(ProtocolCodes.COPY_TEAMENTER, player => {
    if (checkEntry(player)) enterWithTeam(player)
  })
  world.playerArrived.listen((player, zone) => {
    const canReturn = zone.copyId === 0 && findInstanceToReturnTo(player, 1)
    if (canReturn) player.notify('队友仍在守护仙子，在副本中点击“匹配队友”即可归队')
  })
}

/** Returns whether the player may enter. If not, it tells him why. */
function checkEntry(player: ActivePlayer) {
  const refusal = findRefusal(player.role, COPY_ID, 0)
  if (refusal) refuseEntry(player, refusal)
  return refusal === undefined
}

/** The match starts at once if there are enough players. */
function joinQueue(player: ActivePlayer, queue: MatchQueue) {
  const lostInstance = findInstanceToReturnTo(player, 1)
  if (lostInstance) return admitHeroes(lostInstance, [player.hero])
  queue.join(player)
  if (queue.readyCount < TEAM_SIZE) return
  const first = queue.takeNextReady()
  if (first) startMatch(first, queue)
}

/** Takes a player into the copy, together with others from the queue, and with bots if there are too few. */
function startMatch({ hero }: ActivePlayer, queue: MatchQueue) {
  const heroes: Hero[] = [hero]
  while (heroes.length < TEAM_SIZE) {
    const other = queue.takeNextReady()
    if (!other) break
    heroes.push(other.hero)
  }
  for (const bot of listAvailableBots(hero).slice(0, TEAM_SIZE - heroes.length)) {
    bot.matchStrengthOf(hero)
    heroes.push(bot)
  }
  admitHeroes(new FairyGuard(heroes), heroes)
}

function listAvailableBots(hero: Hero) {
  const teams = teamsOf(hero.role.world)
  return findBotsByLevel(hero).filter(
    bot => bot.acceptsInvitations && !teams.find(bot) && mayEnter(bot.role, COPY_ID, 0),
  )
}

function enterWithTeam(leader: ActivePlayer) {
  const { hero, role } = leader
  const heroes = teamsOf(role.world).takeIntoCopy(hero, TeamKind.guard)
  if (heroes.length === 0) return refuseEntry(leader, '队伍已经解散')
  const players = heroes.filter(({ player }) => player)
  const lostInstance = findInstanceToReturnTo(leader, players.length)
  // The leader brings the players of his new team, but not its bots.
  if (lostInstance) admitHeroes(lostInstance, players)
  else admitHeroes(new FairyGuard(heroes), heroes)
}

/**
 * A player who has lost his connection can return to his former team while it still fights, if there is room for
 * `playerCount` players.
 */
function findInstanceToReturnTo({ role }: ActivePlayer, playerCount: number) {
  const lostInstance = findLostInstance(role, COPY_ID)
  const hasRoom = lostInstance && lostInstance.participants.length + playerCount <= TEAM_SIZE
  return hasRoom ? lostInstance : undefined
}
