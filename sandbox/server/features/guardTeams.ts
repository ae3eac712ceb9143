import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { startMatchRequest } from '../../../src/features/copy/copyMessages'
import { TeamKind } from '../../../src/features/copy/teamMessages'
import { copies } from '../../content/copies'
import type { Playing } from '../Player'
import { findLostPlace } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseCopy } from '../world/travel'
import { findPeers } from '../world/wayfarers'
import { lead } from './copies/enter'
import { FairyGuard } from './copies/FairyGuard'
import { findRefusal, mayEnter } from './copies/mayEnter'
import { Search } from './copies/Search'
import { teamsOf } from './copies/Teams'

const { SHOUHU_COPYID } = copies
const PLACES = 3
/** Who found nobody by then gets wayfarers, in milliseconds. */
const PATIENCE = 10_000

/** The fairy is guarded by three: friends, or strangers whom the server brings together. */
export default function addGuardTeams(world: World) {
  const teams = teamsOf(world)
  const search = new Search(world, { patience: PATIENCE, check, lead: player => gather(player) })
  const gather = ({ hero }: Playing) => {
    const heroes: Hero[] = [hero]
    while (heroes.length < PLACES) {
      const other = search.takeAnother()
      if (!other) break
      heroes.push(other.hero)
    }
    const peers = findPeers(hero).filter(
      peer => peer.isWilling && !teams.find(peer) && mayEnter(peer.role, SHOUHU_COPYID, 0),
    )
    for (const helper of peers.slice(0, PLACES - heroes.length)) {
      helper.matchWith(hero)
      heroes.push(helper)
    }
    lead(new FairyGuard(heroes), heroes)
  }

  world.zones.answer(startMatchRequest, (hero, _zone, { copyId }, player) => {
    if (copyId !== SHOUHU_COPYID || !check(player)) return
    // Others still fight where his line broke.
    const place = findLostPlace(player.role, SHOUHU_COPYID)
    if (place) return lead(place, [hero])
    search.join(player)
    if (search.size < PLACES) return
    const first = search.takeAnother()
    if (first) gather(first)
  })
  world.register(ProtocolCodes.COPY_ENDMATCH, player => {
    if (player.isPlaying()) search.leave(player)
  })
  world.register(ProtocolCodes.COPY_TEAMENTER, player => {
    if (!player.isPlaying() || !check(player)) return
    const heroes = teams.take(player.hero, TeamKind.guard)
    if (heroes.length === 0) return refuseCopy(player, '队伍已经解散')
    // Whose lines broke in one place go back to who still fights there; wayfarers stay behind.
    const players = heroes.filter(hero => hero.player)
    const [place, ...others] = new Set(players.map(({ role }) => findLostPlace(role, SHOUHU_COPYID)))
    if (place && others.length === 0) lead(place, players)
    else lead(new FairyGuard(heroes), heroes)
  })
}

function check(player: Playing) {
  const refusal = findRefusal(player.role, SHOUHU_COPYID, 0)
  if (refusal) refuseCopy(player, refusal)
  return refusal === undefined
}
