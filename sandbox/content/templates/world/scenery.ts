import { BuffStateTemplateInfo } from '../../../../src/data/templates/BuffStateTemplateList'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { GateTemplateInfo } from '../../../../src/data/templates/GateTemplateList'
import { buffStates, collects, effects, gates, maps } from '../../ids'
import { around, cavePlaces, cityPlaces, valleyPlaces } from '../../places'
import { rows, type Tables } from '../../rows'

const gateRows = rows(GateTemplateInfo, [
  {
    id: gates.cityToValley,
    mapId: maps.city.id,
    nextMapId: maps.valley.id,
    pos: cityPlaces.gateToValley,
  },
  {
    id: gates.valleyToCity,
    mapId: maps.valley.id,
    nextMapId: maps.city.id,
    pos: valleyPlaces.gateToCity,
  },
])

const anybody = { minLevel: 1, maxLevel: 999 }

const collectRows = rows(CollectTemplateInfo, [
  {
    ...anybody,
    id: collects.herb,
    name: '灵草',
    scale: 0.8,
    collectTime: 2000,
    picPath: String(effects.herb),
    mapId: maps.valley.id,
    places: around(valleyPlaces.herbBank, 5),
    canAFK: true,
    barDescript: '正在采集灵草',
  },
  {
    ...anybody,
    id: collects.ore,
    name: '玄铁矿脉',
    scale: 0.9,
    collectTime: 3000,
    picPath: String(effects.ore),
    mapId: maps.valley.id,
    places: around(valleyPlaces.oreVein, 5),
    canAFK: true,
    quality: 2,
    barDescript: '正在开采玄铁',
  },
  {
    ...anybody,
    id: collects.chest,
    name: '神秘宝箱',
    scale: 0.8,
    collectTime: 1500,
    resetTime: 600000,
    picPath: String(effects.chest),
    quality: 3,
    barDescript: '正在开启宝箱',
  },
  {
    ...anybody,
    id: collects.banner,
    name: '战旗',
    collectTime: 5000,
    picPath: String(effects.banner),
    barDescript: '正在夺取战旗',
  },
  ...(
    [
      [collects.sealHerb, '解封灵草', effects.herb, cavePlaces.ghostHall, '正在采集灵草'],
      [collects.deerGrass, '鹿草', effects.herb, cavePlaces.ghostHall, '正在引来灵鹿'],
      [collects.sealedChest, '封印宝匣', effects.chest, cavePlaces.golemBridge, '正在取回葫芦'],
    ] as const
  ).map(([id, name, effect, place, barDescript]) => ({
    ...anybody,
    id,
    name,
    scale: 0.8,
    collectTime: 2000,
    picPath: String(effect),
    places: [place],
    barDescript,
  })),
])

const AN_EFFECT = 1
const A_SIZE = 3
/** As the scene reads them. */
const State = {
  rooted: 1,
  disarmed: 2,
  silenced: 4,
  hidden: 5,
  feared: 6,
  invincible: 7,
  translucent: 8,
  busy: 9,
}

const buffStateRows = rows(BuffStateTemplateInfo, [
  {
    id: buffStates.dazed,
    type: AN_EFFECT,
    states: [State.rooted, State.disarmed, State.silenced],
    effect: effects.dazed,
    priority: 3,
  },
  {
    id: buffStates.shielded,
    type: AN_EFFECT,
    states: [State.invincible],
    effect: effects.shielded,
    priority: 2,
  },
  { id: buffStates.bleeding, type: AN_EFFECT, effect: effects.bleeding, priority: 1 },
  { id: buffStates.giant, type: A_SIZE, effect: 150, priority: 1 },
  { id: buffStates.shadow, states: [State.translucent] },
  { id: buffStates.carrier, states: [State.busy] },
])

export default {
  gateTemplateList: gateRows,
  collectTemplateList: collectRows,
  buffStateTemplateList: buffStateRows,
} satisfies Tables
