import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import type { Message } from '../../../src/net/message'
import { maps } from '../../content/ids'
import { cityPlaces, valleyPlaces } from '../../content/places'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import type { CopyInstance } from './CopyInstance'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { Plant } from './Plant'
import { Zone } from './Zone'

type RequestHandler = (hero: Hero, zone: Zone, input: ByteArray, player: ActivePlayer) => void

/** Where players appear on a shared map when they did not come through a gate. */
const arrivalPoints: Readonly<Record<number, Readonly<Point>>> = {
  [maps.city.id]: cityPlaces.square,
  [maps.valley.id]: valleyPlaces.camp,
}

/** All shared maps and copies. */
export class Zones {
  private readonly zoneByMapId = new Map<number, Zone>()
  /** The copies that are open now. */
  readonly instances = new Set<CopyInstance>()
  private lastId = 0

  constructor(private readonly world: World) {}

  /** Returns a new id for a monster, a plant or a drop. */
  nextId() {
    return ++this.lastId
  }

  /** Registers the answer to a message that only players on a map may send. */
  register(code: number, answer: RequestHandler) {
    this.world.register(code, (player, input) => {
      if (!player.isPlaying()) return
      const { hero } = player
      if (hero.zone) answer(hero, hero.zone, input, player)
    })
  }

  /** Like `register`, for a message that is declared with its fields. */
  answer<T>(message: Message<T>, answer: (hero: Hero, zone: Zone, request: T, player: ActivePlayer) => void) {
    this.register(message.code, (hero, zone, input, player) =>
      answer(hero, zone, message.read(input), player),
    )
  }

  /** Whether this is a shared map that is open to heroes of this level. */
  mayEnter({ level }: Hero, mapId: number) {
    const row = findMapRow(mapId)
    const isShared = this.zoneByMapId.has(mapId) || arrivalPoints[mapId] !== undefined
    return row !== undefined && isShared && level >= row.minLevel && level <= row.maxLevel
  }

  /** Finds an open instance of a copy in which others already are. */
  findInstance(copyId: number, isWanted: (instance: CopyInstance) => boolean = () => true) {
    return [...this.instances].find(instance => instance.copyId === copyId && isWanted(instance))
  }

  /** Adds a shared map that a feature has created, with rules of its own. */
  add(zone: Zone) {
    this.zoneByMapId.set(zone.map.mapId, zone)
  }

  /** Returns a shared map. It is created at the first visit. */
  get(mapId: number) {
    return this.zoneByMapId.get(mapId) ?? this.create(mapId)
  }

  private create(mapId: number) {
    const row = findMapRow(mapId)
    const arrival = arrivalPoints[mapId]
    if (!row || !arrival) throw new Error(`Nobody can enter the map ${mapId}`)
    const zone = new Zone(this.world, row, arrival)
    // Stored before the bots come, since each of them asks for this map.
    this.zoneByMapId.set(mapId, zone)
    this.addMonstersAndPlants(zone)
    for (const bot of this.world.bots) {
      if (bot.homeMapId === mapId && !bot.assignedZone) bot.comeHome()
    }
    return zone
  }

  private addMonstersAndPlants(zone: Zone) {
    const { mapId } = zone.map
    for (const row of rowsOf(MonsterTemplateInfo)) {
      if (row.sceneId !== mapId) continue
      for (const home of row.birthPoints) zone.addMonster(new Monster(zone, row, home))
    }
    for (const row of rowsOf(CollectTemplateInfo)) {
      if (row.mapId !== mapId) continue
      for (const pos of row.places) zone.addPlant(new Plant(this.nextId(), row, pos))
    }
  }
}

export function findMapRow(mapId: number) {
  return rowsOf(MapTemplateInfo).find(map => map.mapId === mapId)
}
