import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { Hero } from './Hero'
import type { Zone } from './Zone'

/** The client loads the map's files first, and then asks for its surroundings. Until then the hero is on no map. */
export function moveToZone(hero: Hero, zone: Zone, pos: Readonly<Point>) {
  leaveZoneFor(hero, zone)
  hero.assignedZone = zone
  hero.teleport(pos)
  const { player } = hero
  if (!player) return zone.enter(hero)
  player.send(ProtocolCodes.MAP_ENTER, out => {
    out.writeInt(zone.map.mapId)
    out.writeInt(Math.round(pos.x))
    out.writeInt(Math.round(pos.y))
  })
}

/** Between two maps of one copy the client is not told that it leaves the copy. */
export function leaveZoneFor(hero: Hero, goal: Zone) {
  const { assignedZone, player } = hero
  hero.assignedZone = null
  assignedZone?.leave(hero)
  if (!assignedZone?.copyId || assignedZone.copyId === goal.copyId) return
  player?.send(ProtocolCodes.COPY_EXIT, out => out.writeInt(assignedZone.copyId))
}
