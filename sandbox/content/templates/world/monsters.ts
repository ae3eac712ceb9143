import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { maps, monsters } from '../../ids'
import { around, cavePlaces, valleyPlaces } from '../../places'
import { rows, type Tables } from '../../rows'
import { bossFigureId } from './figures'

type Points = { x: number; y: number }[]

interface Strength {
  level: number
  hp: number
  fight: number
  isBoss?: boolean
  /** The map and the spawn points. Monsters without them appear only in copies and events. */
  home?: readonly [map: number, points: Points]
  operateType?: number
}

/** The `operateType` of monsters that can be neither attacked nor selected. */
const UNTOUCHABLE = 1110

const spawnInValley = (place: keyof typeof valleyPlaces, count = 6) =>
  [maps.valley.id, around(valleyPlaces[place], count)] as const
const spawnInCave = (place: keyof typeof cavePlaces, count = 4) =>
  [maps.cave.id, around(cavePlaces[place], count, 120)] as const

/**
 * A plain attack deals about 160 damage at level 1, and 140 more for each ten levels. Most monsters die after three or
 * four attacks.
 */
const strengths: Record<keyof typeof monsters, Strength> = {
  bambooSprite: { level: 1, hp: 450, fight: 60, home: spawnInValley('bambooGrove') },
  greyWolf: { level: 4, hp: 720, fight: 150, home: spawnInValley('wolfDen') },
  stoneGolem: { level: 8, hp: 1100, fight: 220, home: spawnInValley('quarry') },
  foxSpirit: { level: 10, hp: 1200, fight: 300, home: spawnInValley('foxWood', 5) },
  foxQueen: { level: 15, hp: 9000, fight: 700, isBoss: true, home: spawnInValley('foxHollow', 1) },
  caveGhost: { level: 10, hp: 1100, fight: 380, home: spawnInCave('ghostHall') },
  caveGolem: { level: 12, hp: 1600, fight: 560, home: spawnInCave('golemBridge') },
  bullKing: { level: 15, hp: 16000, fight: 2400, isBoss: true, home: spawnInCave('throne', 1) },
  golemGeneral: { level: 15, hp: 12000, fight: 1500, isBoss: true },
  fairy: { level: 99, hp: 100000, fight: 1000, operateType: UNTOUCHABLE },
  // Ten players need about ten minutes for all three club bosses.
  clubBoss1: { level: 50, hp: 1150000, fight: 200000, isBoss: true },
  clubBoss2: { level: 60, hp: 2700000, fight: 400000, isBoss: true },
  clubBoss3: { level: 70, hp: 4600000, fight: 800000, isBoss: true },
}

const monsterRows = rows(
  MonsterTemplateInfo,
  (Object.keys(monsters) as (keyof typeof monsters)[]).map(key => {
    const { id, name, picture } = monsters[key]
    const { level, hp, fight, isBoss, home, operateType = 0 } = strengths[key]
    return {
      id,
      name,
      level,
      totalHp: hp,
      fightValue: fight,
      type: isBoss ? 1 : 0,
      sceneId: home?.[0] ?? 0,
      birthPoints: home?.[1] ?? [],
      figureId: isBoss ? bossFigureId(picture) : picture,
      headPath: picture,
      operateType,
    }
  }),
)

export default {
  monsterTemplateList: monsterRows,
} satisfies Tables
