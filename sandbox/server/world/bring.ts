import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { Hero } from './Hero'
import type { Zone } from './Zone'

/** The client reads the map's files, and then asks for what is around it: until then it is on no map. */
export function bring(hero: Hero, zone: Zone, place: Readonly<Point>) {
  leaveFor(hero, zone)
  hero.ownZone = zone
  hero.place(place)
  const { player } = hero
  if (!player) return zone.enter(hero)
  player.send(ProtocolCodes.MAP_ENTER, out => {
    out.writeInt(zone.map.mapId)
    out.writeInt(Math.round(place.x))
    out.writeInt(Math.round(place.y))
  })
}

/** Between two maps of one copy the client is still in it. */
export function leaveFor(hero: Hero, goal: Zone) {
  const { ownZone, player } = hero
  hero.ownZone = null
  ownZone?.leave(hero)
  if (!ownZone?.copyId || ownZone.copyId === goal.copyId) return
  player?.send(ProtocolCodes.COPY_EXIT, out => out.writeInt(ownZone.copyId))
}
