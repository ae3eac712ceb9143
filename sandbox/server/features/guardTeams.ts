import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { startMatchRequest } from '../../../src/features/copy/copyMessages'
import { TeamKind } from '../../../src/features/copy/teamMessages'
import { copies } from '../../content/copies'
import type { Playing } from '../Player'
import { teamsOf } from '../teams'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseCopy } from '../world/travel'
import { findPeers } from '../world/wayfarers'
import { bookOf } from './copies/CopyBook'
import { lead } from './copies/enter'
import { FairyGuard } from './copies/FairyGuard'

const { SHOUHU_COPYID } = copies
const PLACES = 3
/** Who found nobody by then gets wayfarers, in milliseconds. */
const PATIENCE = 10_000

/** The fairy is guarded by three: friends, or strangers whom the server brings together. */
export default function addGuardTeams(world: World) {
  const teams = teamsOf(world)
  const waiting = new Map<Playing, () => void>()
  const forget = (player: Playing) => {
    waiting.get(player)?.()
    waiting.delete(player)
  }
  const start = (players: readonly Playing[]) => {
    for (const player of players) forget(player)
    const heroes: Hero[] = players.flatMap(({ hero }) => (canGo(hero) ? hero : []))
    const [first] = heroes
    if (!first) return
    const peers = findPeers(first).filter(({ isWilling }) => isWilling)
    for (const helper of peers.slice(0, PLACES - heroes.length)) {
      helper.matchWith(first)
      heroes.push(helper)
    }
    lead(new FairyGuard(heroes), heroes)
  }

  teams.entriesLeft.set(TeamKind.guard, role => bookOf(role).countLeft(SHOUHU_COPYID))
  world.left.follow(forget)
  world.answer(startMatchRequest, (player, { copyId }) => {
    if (copyId !== SHOUHU_COPYID || waiting.has(player)) return
    const cancel = world.clock.after(PATIENCE, () => start([...waiting.keys()].slice(0, PLACES)))
    waiting.set(player, cancel)
    if (waiting.size >= PLACES) start([...waiting.keys()])
  })
  world.register(ProtocolCodes.COPY_ENDMATCH, player => {
    if (player.isPlaying()) forget(player)
  })
  world.register(ProtocolCodes.COPY_TEAMENTER, player => {
    if (!player.isPlaying()) return
    const team = teams.take(player.hero)
    const heroes = team?.kind === TeamKind.guard ? team.members.filter(canGo) : []
    if (!heroes.includes(player.hero)) return refuseCopy(player, '现在无法进入该副本')
    lead(new FairyGuard(heroes), heroes)
  })
}

/** He stands somewhere outside of copies and has an entry left. */
function canGo({ isDead, role, zone }: Hero) {
  return !isDead && zone !== null && zone.copyId === 0 && bookOf(role).countLeft(SHOUHU_COPYID) > 0
}
