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

const { SHOUHU_COPYID } = copies
/** After this time bots take the places of missing players, in milliseconds. */
const MATCH_TIME = 10_000

/** Three players guard the fairy: friends, or strangers whom the server matches. */
export default function addGuardTeams(world: World) {
  const teams = teamsOf(world)
  const queue: MatchQueue = new MatchQueue(world, {
    patience: MATCH_TIME,
    check: checkEntry,
    lead: player => startMatch(player, queue),
  })

  world.zones.answer(startMatchRequest, (hero, _zone, { copyId }, player) => {
    if (copyId !== SHOUHU_COPYID || !checkEntry(player)) return
    // A player who has lost his connection goes back to the others, who still fight.
    const place = findLostInstance(player.role, SHOUHU_COPYID)
    if (place) return admitHeroes(place, [hero])
    queue.join(player)
    if (queue.readyCount < TEAM_SIZE) return
    const first = queue.takeNextReady()
    if (first) startMatch(first, queue)
  })
  world.register(ProtocolCodes.COPY_ENDMATCH, player => {
    if (player.isPlaying()) queue.leave(player)
  })
  world.register(ProtocolCodes.COPY_TEAMENTER, player => {
    if (!player.isPlaying() || !checkEntry(player)) return
    const heroes = teams.takeIntoCopy(player.hero, TeamKind.guard)
    if (heroes.length === 0) return refuseEntry(player, '队伍已经解散')
    // A leader who has lost his connection goes back to the others, who still fight. The bots of his new team stay behind.
    const place = findLostInstance(player.role, SHOUHU_COPYID)
    const players = heroes.filter(hero => hero.player)
    const hasRoom = place && place.participants.length + players.length <= TEAM_SIZE
    if (hasRoom) admitHeroes(place, players)
    else admitHeroes(new FairyGuard(heroes), heroes)
  })
}

/** Leads a player into the copy, together with others from the queue, and with bots if there are too few. */
function startMatch({ hero }: ActivePlayer, queue: MatchQueue) {
  const { world } = hero.role
  const heroes: Hero[] = [hero]
  while (heroes.length < TEAM_SIZE) {
    const other = queue.takeNextReady()
    if (!other) break
    heroes.push(other.hero)
  }
  const bots = findBotsByLevel(hero).filter(
    bot => bot.acceptsInvitations && !teamsOf(world).find(bot) && mayEnter(bot.role, SHOUHU_COPYID, 0),
  )
  for (const bot of bots.slice(0, TEAM_SIZE - heroes.length)) {
    bot.matchStrengthOf(hero)
    heroes.push(bot)
  }
  admitHeroes(new FairyGuard(heroes), heroes)
}

/** Whether the player may enter. If not, it tells him why. */
function checkEntry(player: ActivePlayer) {
  const refusal = findRefusal(player.role, SHOUHU_COPYID, 0)
  if (refusal) refuseEntry(player, refusal)
  return refusal === undefined
}
