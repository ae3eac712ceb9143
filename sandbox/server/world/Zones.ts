import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import type { Message } from '../../../src/net/message'
import { maps } from '../../content/ids'
import { cityPlaces, valleyPlaces } from '../../content/places'
import type { Playing } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import type { Place } from './Place'
import { Plant } from './Plant'
import { Zone } from './Zone'

type Answer = (hero: Hero, zone: Zone, input: ByteArray, player: Playing) => void

/** The maps that everybody shares, and where one comes to who passed no gate. */
const arrivals: Readonly<Record<number, Readonly<Point>>> = {
  [maps.city.id]: cityPlaces.square,
  [maps.valley.id]: valleyPlaces.camp,
}

/** All maps that somebody has entered. Each has its inhabitants from the first visit on. */
export class Zones {
  private readonly open = new Map<number, Zone>()
  /** The copies that somebody is in. */
  readonly places = new Set<Place>()
  private lastId = 0

  constructor(private readonly world: World) {}

  /** For monsters, things and plants alike. */
  nextId() {
    return ++this.lastId
  }

  /** What only somebody can ask who is on a map. */
  register(code: number, answer: Answer) {
    this.world.register(code, (player, input) => {
      if (!player.isPlaying()) return
      const { hero } = player
      if (hero.zone) answer(hero, hero.zone, input, player)
    })
  }

  /** The same for a message that is declared with its fields. */
  answer<T>(message: Message<T>, answer: (hero: Hero, zone: Zone, request: T, player: Playing) => void) {
    this.register(message.code, (hero, zone, input, player) =>
      answer(hero, zone, message.read(input), player),
    )
  }

  /** Whether such a player may come to that map. */
  isOpenTo({ level }: Hero, mapId: number) {
    const { minLevel, maxLevel } = findMapRow(mapId) ?? { minLevel: 1, maxLevel: 0 }
    return (this.open.has(mapId) || arrivals[mapId] !== undefined) && level >= minLevel && level <= maxLevel
  }

  /** One of a copy, for whoever joins others. */
  findPlace(copyId: number, fits: (place: Place) => boolean = () => true) {
    return [...this.places].find(place => place.copyId === copyId && fits(place))
  }

  /** One with rules of its own. */
  add(zone: Zone) {
    this.open.set(zone.map.mapId, zone)
  }

  get(mapId: number) {
    const known = this.open.get(mapId)
    if (known) return known
    const [row, arrival] = [findMapRow(mapId), arrivals[mapId]]
    if (!row || !arrival) throw new Error(`Nobody can enter the map ${mapId}`)
    const zone = new Zone(this.world, row, arrival)
    this.open.set(mapId, zone)
    for (const row of rowsOf(MonsterTemplateInfo)) {
      if (row.sceneId !== mapId) continue
      for (const home of row.birthPoints) zone.addMonster(new Monster(zone, row, home))
    }
    for (const row of rowsOf(CollectTemplateInfo)) {
      if (row.mapId !== mapId) continue
      for (const place of row.places) zone.addPlant(new Plant(this.nextId(), row, place))
    }
    for (const wayfarer of this.world.wayfarers) {
      if (wayfarer.homeId === mapId && !wayfarer.ownZone) wayfarer.comeHome()
    }
    return zone
  }
}

export function findMapRow(mapId: number) {
  return rowsOf(MapTemplateInfo).find(map => map.mapId === mapId)
}
