import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { Hero } from './Hero'
import type { Zone } from './Zone'

/** The client reads the map's files, and then asks for what is around it: until then it is on no map. */
export function bring(hero: Hero, zone: Zone, place: Readonly<Point>) {
  hero.zone?.leave(hero)
  hero.ownZone = zone
  hero.place(place)
  hero.player?.send(ProtocolCodes.MAP_ENTER, out => {
    out.writeInt(zone.map.mapId)
    out.writeInt(Math.round(place.x))
    out.writeInt(Math.round(place.y))
  })
}
