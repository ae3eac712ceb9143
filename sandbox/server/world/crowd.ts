import { CommonStaticType } from '../../../src/data/CommonStaticType'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { CityKingRecord } from '../../../src/scene/messages/sceneRecords'
import { fashions, items, maps, titlePictures } from '../../content/ids'
import { around, cityPlaces, valleyPlaces } from '../../content/places'
import { randomNames } from '../../content/texts/randomNames'
import { Role } from '../Role'
import type { World } from '../World'
import { Wayfarer } from './Wayfarer'
import type { Zone } from './Zone'

const { style_fashion_cloth, style_Weapon } = CommonStaticType

interface Company {
  count: number
  levels: readonly [lowest: number, highest: number]
  haunts: readonly Readonly<Point>[]
  hunts?: boolean
}

const rings = (...places: Readonly<Point>[]) => places.flatMap(place => around(place, 5, 130))
const { square, elder, smith, herbalist, envoy, beastMaster, gateToValley } = cityPlaces

/** Who is met on each map besides those who really play. */
const companies: Readonly<Record<number, readonly Company[]>> = {
  [maps.city.id]: [
    { count: 5, levels: [3, 20], haunts: rings(square, elder, smith, herbalist) },
    { count: 4, levels: [20, 60], haunts: rings(square, envoy, beastMaster, gateToValley) },
  ],
  [maps.valley.id]: [
    // Nobody takes the first prey from newcomers.
    { count: 1, levels: [6, 9], haunts: rings(valleyPlaces.wolfDen), hunts: true },
    { count: 2, levels: [10, 16], haunts: rings(valleyPlaces.quarry, valleyPlaces.foxWood), hunts: true },
  ],
}

const [surnames, firstNames, otherNames] = randomNames.map(names => names.split(','))
const looks = {
  1: {
    robes: [0, fashions.jadeRobe, fashions.crimsonRobe],
    weapons: [items.ironSword, items.jadeSword, items.flameSword],
  },
  2: {
    robes: [0, fashions.jadeDress, fashions.crimsonDress],
    weapons: [items.silkFan, items.jadeFan, items.phoenixFan],
  },
}

const KING_LEVEL = 80
const CHAMPION = Number(titlePictures.champion.picture.slice(1))

export function addCrowd(zone: Zone) {
  const { chance } = zone.world
  for (const {
    count,
    levels: [lowest, highest],
    haunts,
    hunts = false,
  } of companies[zone.map.mapId] ?? []) {
    // Some places of a ring lie in a house.
    const open = haunts.filter(place => zone.ground.isOpen(place))
    for (let i = 0; i < count; i++) {
      const level = lowest + Math.floor(chance() * (highest - lowest + 1))
      const wayfarer = new Wayfarer(makeRole(zone.world, level), open, hunts)
      wayfarer.place(open[Math.floor(chance() * open.length)]!)
      zone.enter(wayfarer)
    }
  }
}

/** Whose statue stands in the city. */
export function makeKing(world: World) {
  const { id, self } = makeRole(world, KING_LEVEL)
  const { nick, career, level, combat, styles } = self
  return filled(CityKingRecord, { userId: id, titleId: CHAMPION, nick, career, level, combat, styles })
}

/** The higher the level, the finer the clothes. */
function makeRole(world: World, level: number) {
  const { chance } = world
  const pick = <T>(list: readonly T[]) => list[Math.floor(chance() * list.length)]!
  const career = pick([1, 2] as const)
  const nick = pick(surnames!) + pick(career === 1 ? firstNames! : otherNames!)
  const role = new Role(world, world.nextId(), '', 0, nick, career, level)
  const { robes, weapons } = looks[career]
  const finery = Math.min(2, Math.floor(level / 12))
  role.self.styles[style_fashion_cloth] = robes[finery]!
  role.self.styles[style_Weapon] = weapons[finery]!
  return role
}
