import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { LevelType } from '../../../src/data/LevelType'
import { FashionTemplateInfo } from '../../../src/data/templates/FashionTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { CityKingRecord } from '../../../src/scene/messages/sceneRecords'
import { equipId, fashions, items, maps, titleId } from '../../content/ids'
import { ARRIVAL_ROOM, around, cityPlaces, valleyPlaces } from '../../content/places'
import { atlasCards } from '../../content/templates/growth/fashions'
import { HOME_SERVER } from '../gameServers'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import { COMPANIONS, updateStrength } from '../strength'
import type { World } from '../World'
import { wardrobeOf } from '../wardrobe'
import type { Hero } from './Hero'
import { distance } from './space'
import { Wayfarer } from './Wayfarer'

const { style_fashion_cloth, bagType_equip: WORN, ...types } = CommonStaticType
const { square, elder, smith, herbalist, envoy, beastMaster, statue } = cityPlaces
const givers = [elder, smith, herbalist, envoy, beastMaster]
/** Nobody rests nearer to who gives tasks, or he could not be seen; nor to the king's statue. */
const VIEW = 200

type Career = 1 | 2

/** Their names are none that a new player is offered. */
const townsfolk: readonly (readonly [nick: string, career: Career, level: number])[] = [
  ['青石道人', 1, 20],
  ['采莲小妹', 2, 22],
  ['木剑书生', 1, 25],
  ['卖花姑娘', 2, 27],
  ['草鞋剑客', 1, 30],
  ['竹里馆主', 2, 33],
  ['醉卧松风', 1, 35],
  ['一笛春寒', 2, 38],
  ['铁衣老卒', 1, 40],
  ['浣纱女', 2, 43],
  ['独钓客', 1, 45],
  ['烟雨楼台', 2, 48],
  ['断桥残雪', 2, 50],
  ['负剑行僧', 1, 53],
  ['半盏清茶', 2, 55],
  ['北冥有鱼', 1, 58],
  ['南山采药', 2, 60],
  ['大漠孤烟', 1, 63],
  ['一剑霜寒', 1, 66],
  ['倚天问月', 1, 66],
  ['风住尘香', 2, 66],
  ['九天玄音', 2, 70],
  ['沧浪剑翁', 1, 75],
  ['天外散仙', 1, 80],
]

const { wolfDen, quarry, foxWood } = valleyPlaces

/** Nobody takes the first prey from newcomers. */
const hunters: readonly (readonly [nick: string, career: Career, level: number, Readonly<Point>[]])[] = [
  ['林中猎影', 1, 8, [wolfDen]],
  ['采石阿牛', 1, 12, [foxWood, quarry]],
  ['追狐少女', 2, 15, [quarry, foxWood]],
]

const robes: Readonly<Record<Career, readonly number[]>> = {
  1: [0, fashions.jadeRobe, fashions.crimsonRobe],
  2: [0, fashions.jadeDress, fashions.crimsonDress],
}
const weapons: Readonly<Record<Career, readonly number[]>> = {
  1: [items.ironSword, items.jadeSword, items.flameSword],
  2: [items.silkFan, items.jadeFan, items.phoenixFan],
}
/** Where everything else is worn: one piece more with every few levels. */
const PLACES = [2, 3, 4, 5, 6, 7, 8]
const LEVELS_A_PIECE = 6

const CHAMPION = titleId('champion')
/** Two of ten have made a name for themselves, each another one. */
const titles: Readonly<Record<string, number>> = {
  卖花姑娘: titleId('darling'),
  铁衣老卒: titleId('demonSlayer'),
  南山采药: titleId('explorer'),
  倚天问月: titleId('kingOfWar'),
  天外散仙: CHAMPION,
}

/** Where people rest in town: not where somebody arrives, and in nobody's way. */
const town = [
  ...givers.flatMap(giver => around(giver, 8, VIEW + 60)),
  ...around(square, 12, ARRIVAL_ROOM + 90),
]
  .filter(place => distance(place, square) >= ARRIVAL_ROOM)
  .filter(place => [...givers, statue].every(sight => distance(place, sight) >= VIEW))

/** Those who play without a client: roles like all others, and always there. */
export function makeWayfarers(world: World) {
  const dens = (places: readonly Readonly<Point>[]) => places.flatMap(place => around(place, 5, 130))
  return [
    ...townsfolk.map(([nick, career, level], i) => {
      const role = makeRole(world, nick, career, level)
      dress(role, i)
      return new Wayfarer(role, maps.city.id, town, i)
    }),
    ...hunters.map(
      ([nick, career, level, places], i) =>
        new Wayfarer(makeRole(world, nick, career, level), maps.valley.id, dens(places), i, true),
    ),
  ]
}

/** So many levels are another skin to choose from. */
const LEVELS_A_SKIN = 8
/** A skin and what wears it. */
const skinned = [
  [types.style_fashion_horse, types.style_Horse],
  [types.style_fashion_wing, types.style_Wind],
  [types.style_fashion_pet, types.style_Pet],
] as const

/** No two neighbours in the list look the same. The great sage comes with a player's first payments alone. */
function dress(role: Role, i: number) {
  const { career, level, styles } = role.self
  const clothes = robes[career as Career].slice(0, tierOf(level) + 1)
  const robe = clothes[Math.floor(i / 2) % clothes.length]!
  styles[style_fashion_cloth] = robe
  if (robe > 0) wardrobeOf(role).set(robe, 1)
  skinned.forEach(([type, companion], k) => {
    const skins = rowsOf(FashionTemplateInfo).filter(
      row => row.type === type && row.templateId !== fashions.monkeyKing,
    )
    const choice = [0, ...skins.map(({ templateId }) => templateId).sort((one, other) => one - other)]
    const skin = choice[(i * (k + 1)) % Math.min(choice.length, Math.floor(level / LEVELS_A_SKIN))]
    if (!skin || !starsOf(role).has(companion)) return
    wardrobeOf(role).set(skin, 1)
    styles[type] = skin
  })
  updateStrength(role)
}

/** Those who are where they belong, the nearest to his level first. */
export function findPeers({ level, role }: Hero) {
  const apart = (one: Hero) => Math.abs(one.level - level)
  return role.world.wayfarers
    .filter(({ homeId, ownZone }) => ownZone?.map.mapId === homeId)
    .sort((one, other) => apart(one) - apart(other))
}

/** The strongest, whose statue stands in the city. */
export function describeKing({ wayfarers }: World) {
  const [king] = wayfarers.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
  const { serverId, nick, career, vipLevel, level, xianwei, combat, styles, clubName } = king!.self
  return filled(CityKingRecord, {
    userId: king!.id,
    titleId: CHAMPION,
    serverId,
    nick,
    career,
    vipLevel,
    level,
    xianwei,
    combat,
    styles,
    clubName,
  })
}

/** So many levels are a star. */
const LEVELS_A_STAR = 3
const MOST_STARS = 30
const LEVELS_A_CARD = 15

const tierOf = (level: number) => Math.min(2, Math.floor(level / 20))

/** The higher the level, the finer the clothes and all that is worn. */
function makeRole(world: World, nick: string, career: Career, level: number) {
  const role = world.addRole('', HOME_SERVER, nick, career, level)
  const { inventory, self } = role
  const tier = tierOf(level)
  const pieces = PLACES.slice(0, Math.floor(level / LEVELS_A_PIECE)).map(place => equipId(place, tier + 1))
  for (const weapon of inventory.listBag(WORN)) inventory.take(weapon, 1)
  inventory.add([weapons[career][tier]!, ...pieces].map(id => [id, 1]))
  for (const piece of inventory.listBag(CommonStaticType.bagType_bagEquip)) inventory.move(piece, WORN)
  const robe = robes[career][tier]!
  self.styles[style_fashion_cloth] = robe
  if (robe > 0) wardrobeOf(role).set(robe, 1)
  for (const [type, from] of COMPANIONS) {
    if (level < from) continue
    starsOf(role).set(type, Math.min(MOST_STARS, 1 + Math.floor((level - from) / LEVELS_A_STAR)))
  }
  const cards = 1 + Math.floor((level - LevelType.tujianLevel) / LEVELS_A_CARD)
  for (const { templateId } of atlasCards.slice(0, Math.max(0, cards))) wardrobeOf(role).set(templateId, 1)
  // Nobody of them is a newcomer.
  role.titles.clear()
  role.titleId = titles[nick] ?? 0
  if (role.titleId > 0) role.titles.set(role.titleId, 0)
  updateStrength(role)
  return role
}
