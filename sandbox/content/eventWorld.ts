import type { Point } from '../../src/engine/geometry'
import { effects, figurePictures, firstIds, music } from './ids'
import { arenaPlaces, around, cavePlaces, hallSteps, roadPlaces, valleyPlaces } from './places'

/** Maps that are painted for the events: what is fought between players, and the merchants' way. */
export const eventPictures = { arena: '9001', road: '9002' } as const

type Picture = 'valley' | 'cave' | keyof typeof eventPictures

interface EventMap {
  id: number
  name: string
  picture: Picture
  music: number
}

const map = (id: number, name: string, picture: Picture): EventMap => ({
  id,
  name,
  picture,
  music: picture === 'cave' ? music.cave : music.valley,
})

/** Each event has a map of its own. The client knows those of the gods of war by their numbers. */
export const eventMaps = {
  godTrial: map(9102, '武神试炼', 'cave'),
  godsOfMen: map(9103, '武神层·人', 'arena'),
  godsOfEarth: map(9104, '武神层·地', 'arena'),
  godsOfHeaven: map(9105, '武神层·天', 'arena'),
  imps: map(9201, '捉妖谷', 'valley'),
  treasure: map(9202, '藏宝洞天', 'cave'),
  illusion: map(9203, '天宫幻境', 'cave'),
  demons: map(9204, '猎魔谷', 'valley'),
  merchants: map(9205, '仙商古道', 'road'),
  peoplesBoss: map(9206, '妖王洞府', 'cave'),
  clubTrial: map(9207, '家族试炼场', 'cave'),
  kings: map(9208, '王者擂台', 'arena'),
  melee: map(9209, '乱斗场', 'arena'),
  campMelee: map(9210, '三界战场', 'arena'),
  clubWar: map(9211, '家族战场', 'arena'),
} as const

interface EventMonster {
  id: number
  name: string
  picture: number
  map: keyof typeof eventMaps
  homes: Readonly<Point>[]
  /** As strong as befits who meets it; this says how many blows it bears. */
  hp: number
  isBoss: boolean
}

let lastId: number = firstIds.events

function lives(
  name: string,
  picture: keyof typeof figurePictures,
  at: keyof typeof eventMaps,
  homes: Readonly<Point>[],
  { hp = 4000, isBoss = false } = {},
): EventMonster {
  return { id: ++lastId, name, picture: figurePictures[picture], map: at, homes, hp, isBoss }
}

const { bambooGrove, wolfDen, quarry } = valleyPlaces
const DENS = [bambooGrove, wolfDen, quarry]

/** One of so many kinds that live in every den: whoever stays in one meets them all. Each is at home in another one. */
function sharedDens(kind: number, kinds: number) {
  const dens = [...DENS.slice(kind), ...DENS.slice(0, kind)]
  return dens.flatMap(den => around(den, 6).filter((_, i) => i % kinds === kind))
}

const { ghostHall, golemBridge, throne } = cavePlaces

export const eventMonsters = {
  leafImp: lives('竹叶小妖', 'bambooSprite', 'imps', sharedDens(0, 3), { hp: 1800 }),
  furImp: lives('灰毛小妖', 'greyWolf', 'imps', sharedDens(1, 3), { hp: 1800 }),
  stoneImp: lives('顽石小妖', 'stoneGolem', 'imps', sharedDens(2, 3), { hp: 1800 }),

  demon: lives('噬月妖', 'greyWolf', 'demons', sharedDens(0, 2)),
  devil: lives('赤瞳魔', 'foxSpirit', 'demons', sharedDens(1, 2)),

  phantom: lives('幻影', 'caveGhost', 'illusion', [
    ...around(ghostHall, 5, 120),
    ...around(golemBridge, 4, 110),
  ]),

  godGuard: lives('武神守卫', 'caveGhost', 'godTrial', [
    ...around(ghostHall, 5, 120),
    ...around(golemBridge, 4, 110),
  ]),

  treasureBeast: lives('藏宝神兽', 'foxSpirit', 'treasure', [golemBridge], { hp: 90000, isBoss: true }),
  peoplesBoss: lives('乱世妖王', 'bullKing', 'peoplesBoss', [throne], { hp: 120000, isBoss: true }),

  trialBoss1: lives('银角大王', 'silverHorn', 'clubTrial', [golemBridge], { hp: 40000, isBoss: true }),
  trialBoss2: lives('金角大王', 'goldHorn', 'clubTrial', [golemBridge], { hp: 50000, isBoss: true }),
  trialBoss3: lives('平天大圣', 'bullKing', 'clubTrial', [golemBridge], { hp: 60000, isBoss: true }),
} as const

/** What is gathered there. The server puts it where it belongs. */
export const eventCollects = {
  holySword: {
    id: ++lastId,
    name: '圣剑',
    picture: effects.divineSwords[0],
    seconds: 2,
    text: '正在拔出圣剑',
  },
  warCrystal: { id: ++lastId, name: '水晶', picture: effects.ore, seconds: 3, text: '正在采集水晶' },
} as const

/** Where one comes to on each of the maps. */
export const eventArrivals: Readonly<Record<Picture, Readonly<Point>>> = {
  valley: valleyPlaces.camp,
  cave: hallSteps,
  arena: arenaPlaces.middle,
  road: roadPlaces.start,
}
