import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { LevelType } from '../../../src/data/LevelType'
import { FashionTemplateInfo } from '../../../src/data/templates/FashionTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { equipId, fashions, items, maps, titleId } from '../../content/ids'
import { around, valleyPlaces } from '../../content/places'
import { atlasCards } from '../../content/templates/growth/fashions'
import { ARMOUR_CATEGORIES, equipmentTierAt, replaceEquipment } from '../equipment'
import { HOME_SERVER } from '../gameServers'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import { COMPANIONS, updateStrength } from '../strength'
import type { World } from '../World'
import { wardrobeOf } from '../wardrobe'
import { Bot } from './Bot'
import type { Hero } from './Hero'
import { townRestingPlaces } from './townRestingPlaces'

const { style_fashion_cloth, ...types } = CommonStaticType

type Career = 1 | 2

/** Bots that live in town. None of their names is offered to new players. */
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

/** Bots that hunt in the valley, away from the monsters that new players hunt first. */
const hunters: readonly (readonly [nick: string, career: Career, level: number, Readonly<Point>[]])[] = [
  ['林中猎影', 1, 8, [wolfDen]],
  ['采石阿牛', 1, 12, [foxWood, quarry]],
  ['追狐少女', 2, 15, [quarry, foxWood]],
]

/** Clothes and weapons by tier. 0 stands for the clothes of a new character. */
const robesByCareer: Readonly<Record<Career, readonly number[]>> = {
  1: [0, fashions.jadeRobe, fashions.crimsonRobe],
  2: [0, fashions.jadeDress, fashions.crimsonDress],
}
const weaponsByCareer: Readonly<Record<Career, readonly number[]>> = {
  1: [items.ironSword, items.jadeSword, items.flameSword],
  2: [items.silkFan, items.jadeFan, items.phoenixFan],
}
/**
 * Each time a bot has gained this many levels, it has one more piece of armour, skin, star of a companion or card in
 * the atlas.
 */
const BOT_LEVELS_PER_ARMOUR_PIECE = 6
const BOT_LEVELS_PER_SKIN = 8
const BOT_LEVELS_PER_COMPANION_STAR = 3
const BOT_LEVELS_PER_ATLAS_CARD = 15
const MAX_COMPANION_STARS = 30

/** Some of the bots wear a title, each a different one. */
const titleByNick: Readonly<Record<string, number>> = {
  卖花姑娘: titleId('darling'),
  铁衣老卒: titleId('demonSlayer'),
  南山采药: titleId('explorer'),
  倚天问月: titleId('melee'),
  天外散仙: titleId('kingOfWar'),
}

/** Creates the bots. Their roles are stored among those of the players, and they are always online. */
export function makeBots(world: World) {
  return [...makeTownsfolk(world), ...makeHunters(world)]
}

function makeTownsfolk(world: World) {
  return townsfolk.map(([nick, career, level], index) => {
    const role = makeRole(world, nick, career, level)
    chooseOutfit(role, index)
    return new Bot(role, { homeMapId: maps.city.id, restingPlaces: townRestingPlaces, index })
  })
}

function makeHunters(world: World) {
  return hunters.map(([nick, career, level, huntingPlaces], index) => {
    const role = makeRole(world, nick, career, level)
    const restingPlaces = huntingPlaces.flatMap(place => around(place, 5, 130))
    return new Bot(role, { homeMapId: maps.valley.id, restingPlaces, index, isHunter: true })
  })
}

/** Creates a role with the equipment and upgrades that suit its level. */
function makeRole(world: World, nick: string, career: Career, level: number) {
  const role = world.addRole('', HOME_SERVER, nick, career, level)
  const tier = equipmentTierAt(level)
  equipBot(role, weaponsByCareer[career][tier - 1]!, tier)
  wearRobe(role, robesByCareer[career][tier - 1]!)
  upgradeCompanions(role)
  giveAtlasCards(role)
  setOnlyTitle(role, titleByNick[nick] ?? 0)
  updateStrength(role)
  return role
}

function equipBot(role: Role, weapon: number, tier: number) {
  const armourCount = Math.floor(role.self.level / BOT_LEVELS_PER_ARMOUR_PIECE)
  const armour = ARMOUR_CATEGORIES.slice(0, armourCount).map(category => equipId(category, tier))
  replaceEquipment(role, [weapon, ...armour])
}

function upgradeCompanions(role: Role) {
  for (const [type, firstLevel] of COMPANIONS) {
    const levelsSinceUnlocked = role.self.level - firstLevel
    if (levelsSinceUnlocked < 0) continue
    const stars = 1 + Math.floor(levelsSinceUnlocked / BOT_LEVELS_PER_COMPANION_STAR)
    starsOf(role).set(type, Math.min(MAX_COMPANION_STARS, stars))
  }
}

function giveAtlasCards(role: Role) {
  const levelsSinceUnlocked = role.self.level - LevelType.tujianLevel
  const count = Math.max(0, 1 + Math.floor(levelsSinceUnlocked / BOT_LEVELS_PER_ATLAS_CARD))
  for (const { templateId } of atlasCards.slice(0, count)) wardrobeOf(role).set(templateId, 1)
}

function wearRobe(role: Role, robe: number) {
  role.self.styles[style_fashion_cloth] = robe
  if (robe > 0) wardrobeOf(role).set(robe, 1)
}

/** Gives a bot this title and no other: new roles begin with one. 0 stands for no title. */
function setOnlyTitle(role: Role, titleId: number) {
  role.titles.clear()
  role.titleId = titleId
  if (titleId > 0) role.titles.set(titleId, 0)
}

/** The style of a skin, and the companion that wears it. */
const SKIN_TYPES = [
  [types.style_fashion_horse, types.style_Horse],
  [types.style_fashion_wing, types.style_Wind],
  [types.style_fashion_pet, types.style_Pet],
] as const

/** Gives neighbours in the list of bots different clothes and skins. */
function chooseOutfit(role: Role, index: number) {
  const { career, level, styles } = role.self
  const robes = robesByCareer[career as Career].slice(0, equipmentTierAt(level))
  wearRobe(role, robes[Math.floor(index / 2) % robes.length]!)
  SKIN_TYPES.forEach(([type, companion], i) => {
    const noSkin = 0
    const choice = [noSkin, ...listSkins(type)].slice(0, Math.floor(level / BOT_LEVELS_PER_SKIN))
    // The three types go through their skins at different speeds, so that few bots have the same combination.
    const skin = choice[(index * (i + 1)) % choice.length]
    if (!skin || !starsOf(role).has(companion)) return
    wardrobeOf(role).set(skin, 1)
    styles[type] = skin
  })
  updateStrength(role)
}

/** All skins of a type except the monkey king's, which a player gets only with his first payment. */
function listSkins(type: number) {
  return rowsOf(FashionTemplateInfo)
    .filter(row => row.type === type && row.templateId !== fashions.monkeyKing)
    .map(({ templateId }) => templateId)
    .sort((one, other) => one - other)
}

/** The bots that are at home, those closest to the hero's level first. */
export function findBotsByLevel({ level, role }: Hero) {
  const levelDifference = (one: Hero) => Math.abs(one.level - level)
  return role.world.bots
    .filter(({ homeMapId, assignedZone }) => assignedZone?.map.mapId === homeMapId)
    .sort((one, other) => levelDifference(one) - levelDifference(other))
}
