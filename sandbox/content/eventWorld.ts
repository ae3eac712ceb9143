import type { Point } from '../../src/engine/geometry'
import { effects, figurePictures, firstIds, mapPictures, music } from './ids'
import { arenaPlaces, around, caveArrival, cavePlaces, roadPlaces, valleyPlaces } from './places'

/** Where an event takes place, whatever the colours of the map. */
type Site = 'valley' | 'cave' | 'arena' | 'road'

/** `look` selects another picture of the same site. */
const eventMap = (id: number, name: string, site: Site, look: keyof typeof mapPictures = site) => ({
  id,
  name,
  site,
  picture: mapPictures[look],
  music: site === 'cave' ? music.cave : music.valley,
})

/** The maps of the events. Those for the war of gods have ids that are hard-coded in the client (9102 to 9105). */
export const eventMaps = {
  warGodsTrial: eventMap(9102, '武神试炼', 'cave'),
  warGodsBottomLayer: eventMap(9103, '武神层·人', 'arena'),
  warGodsMiddleLayer: eventMap(9104, '武神层·地', 'arena', 'autumnArena'),
  warGodsTopLayer: eventMap(9105, '武神层·天', 'arena', 'nightArena'),
  impHunt: eventMap(9201, '捉妖谷', 'valley'),
  treasureHunt: eventMap(9202, '藏宝洞天', 'cave', 'jadeCave'),
  illusion: eventMap(9203, '天宫幻境', 'cave', 'violetCave'),
  demonHunt: eventMap(9204, '猎魔谷', 'valley'),
  merchants: eventMap(9205, '仙商古道', 'road'),
  peoplesBoss: eventMap(9206, '妖王洞府', 'cave', 'emberCave'),
  clubTrial: eventMap(9207, '家族试炼场', 'cave'),
  kings: eventMap(9208, '王者擂台', 'arena'),
  melee: eventMap(9209, '乱斗场', 'arena'),
  campMelee: eventMap(9210, '三界战场', 'arena', 'autumnArena'),
  clubWar: eventMap(9211, '家族战场', 'arena', 'nightArena'),
} as const

interface EventMonster {
  id: number
  name: string
  picture: number
  map: keyof typeof eventMaps
  spawnPoints: Readonly<Point>[]
  /** The hit points, which the server scales to the strength of the players. */
  hp: number
  isBoss: boolean
}

let lastId: number = firstIds.events

interface EventMonsterOptions {
  name: string
  figure: keyof typeof figurePictures
  map: keyof typeof eventMaps
  spawnPoints: Readonly<Point>[]
  hp?: number
  isBoss?: boolean
}

function eventMonster({ figure, hp = 4000, isBoss = false, ...monster }: EventMonsterOptions): EventMonster {
  return { id: ++lastId, picture: figurePictures[figure], hp, isBoss, ...monster }
}

const { bambooGrove, wolfDen, quarry } = valleyPlaces
const VALLEY_DENS = [bambooGrove, wolfDen, quarry]

/**
 * The spawn points of one of several kinds of monsters. All kinds live in every den, so a player meets each of them in
 * any den. The first spawn point, to which automatic fighting leads, lies in another den for each kind.
 */
function sharedDens(kind: number, kindCount: number) {
  const dens = [...VALLEY_DENS.slice(kind), ...VALLEY_DENS.slice(0, kind)]
  return dens.flatMap(den => around(den, 6).filter((_, i) => i % kindCount === kind))
}

const { ghostHall, golemBridge, throne } = cavePlaces

export const eventMonsters = {
  leafImp: eventMonster({
    name: '竹叶小妖',
    figure: 'bambooSprite',
    map: 'impHunt',
    spawnPoints: sharedDens(0, 3),
    hp: 1800,
  }),
  furImp: eventMonster({
    name: '灰毛小妖',
    figure: 'greyWolf',
    map: 'impHunt',
    spawnPoints: sharedDens(1, 3),
    hp: 1800,
  }),
  stoneImp: eventMonster({
    name: '顽石小妖',
    figure: 'stoneGolem',
    map: 'impHunt',
    spawnPoints: sharedDens(2, 3),
    hp: 1800,
  }),

  demon: eventMonster({
    name: '噬月妖',
    figure: 'greyWolf',
    map: 'demonHunt',
    spawnPoints: sharedDens(0, 2),
  }),
  devil: eventMonster({
    name: '赤瞳魔',
    figure: 'foxSpirit',
    map: 'demonHunt',
    spawnPoints: sharedDens(1, 2),
  }),

  phantom: eventMonster({
    name: '幻影',
    figure: 'caveGhost',
    map: 'illusion',
    // So many that three fighters do not wait for respawns.
    spawnPoints: [...around(ghostHall, 8, 150), ...around(golemBridge, 6, 130)],
  }),

  godGuard: eventMonster({
    name: '武神守卫',
    figure: 'stoneGolem',
    map: 'warGodsTrial',
    spawnPoints: [...around(ghostHall, 5, 120), ...around(golemBridge, 4, 110)],
  }),

  treasureBeast: eventMonster({
    name: '藏宝神兽',
    figure: 'foxSpirit',
    map: 'treasureHunt',
    spawnPoints: [golemBridge],
    hp: 90000,
    isBoss: true,
  }),
  peoplesBoss: eventMonster({
    name: '乱世妖王',
    figure: 'bullKing',
    map: 'peoplesBoss',
    spawnPoints: [throne],
    hp: 120000,
    isBoss: true,
  }),

  trialBoss1: eventMonster({
    name: '银角大王',
    figure: 'silverHorn',
    map: 'clubTrial',
    spawnPoints: [golemBridge],
    hp: 40000,
    isBoss: true,
  }),
  trialBoss2: eventMonster({
    name: '金角大王',
    figure: 'goldHorn',
    map: 'clubTrial',
    spawnPoints: [golemBridge],
    hp: 50000,
    isBoss: true,
  }),
  trialBoss3: eventMonster({
    name: '平天大圣',
    figure: 'bullKing',
    map: 'clubTrial',
    spawnPoints: [golemBridge],
    hp: 60000,
    isBoss: true,
  }),
} as const

/** Objects that players gather during events. The server places them. */
export const eventCollectPoints = {
  holySword: {
    id: ++lastId,
    name: '圣剑',
    picture: effects.holySword,
    seconds: 2,
    text: '正在拔出圣剑',
  },
  warCrystal: { id: ++lastId, name: '水晶', picture: effects.ore, seconds: 3, text: '正在采集水晶' },
} as const

/** Where players arrive on the map of an event. */
export const eventArrivals: Readonly<Record<Site, Readonly<Point>>> = {
  valley: valleyPlaces.camp,
  cave: caveArrival,
  arena: arenaPlaces.middle,
  road: roadPlaces.start,
}
