import { BuffStateTemplateInfo } from '../../../../src/data/templates/BuffStateTemplateList'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { GateTemplateInfo } from '../../../../src/data/templates/GateTemplateList'
import { buffStates, collectPoints, effects, gates, maps } from '../../ids'
import { around, cavePlaces, cityPlaces, valleyPlaces } from '../../places'
import { NO_MAX_LEVEL, rows, type Tables } from '../../rows'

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

const anyLevel = { minLevel: 1, maxLevel: NO_MAX_LEVEL }

/** The height of herbs, ore and chests, above which their names stand. Without it the client assumes 100. */
const LOW_OBJECT_HEIGHT = 70

/** Beside the middle of the hall, where the player stands after a fight and would hide the herb. */
const HALL_HERB_PLACE = { x: cavePlaces.ghostHall.x + 120, y: cavePlaces.ghostHall.y - 70 }

/** The objects that players gather in the newcomers' copies. */
const newcomerCollects = [
  {
    id: collectPoints.sealHerb,
    name: '解封灵草',
    effect: effects.herb,
    place: HALL_HERB_PLACE,
    barDescript: '正在采集灵草',
  },
  {
    id: collectPoints.deerGrass,
    name: '鹿草',
    effect: effects.herb,
    place: HALL_HERB_PLACE,
    barDescript: '正在引来灵鹿',
  },
  {
    id: collectPoints.sealedChest,
    name: '封印宝匣',
    effect: effects.chest,
    place: cavePlaces.golemBridge,
    barDescript: '正在取回葫芦',
  },
]

const collectRows = rows(CollectTemplateInfo, [
  {
    ...anyLevel,
    id: collectPoints.herb,
    name: '灵草',
    scale: 0.8,
    collectTime: 2000,
    picPath: String(effects.herb),
    height: LOW_OBJECT_HEIGHT,
    mapId: maps.valley.id,
    places: around(valleyPlaces.herbBank, 5),
    canAFK: true,
    barDescript: '正在采集灵草',
  },
  {
    ...anyLevel,
    id: collectPoints.ore,
    name: '玄铁矿脉',
    scale: 0.9,
    collectTime: 3000,
    picPath: String(effects.ore),
    height: LOW_OBJECT_HEIGHT,
    mapId: maps.valley.id,
    places: around(valleyPlaces.oreVein, 5),
    canAFK: true,
    quality: 2,
    barDescript: '正在开采玄铁',
  },
  {
    ...anyLevel,
    id: collectPoints.chest,
    name: '神秘宝箱',
    scale: 0.8,
    collectTime: 1500,
    resetTime: 600000,
    picPath: String(effects.chest),
    height: LOW_OBJECT_HEIGHT,
    quality: 3,
    barDescript: '正在开启宝箱',
  },
  {
    ...anyLevel,
    id: collectPoints.banner,
    name: '战旗',
    collectTime: 5000,
    picPath: String(effects.banner),
    barDescript: '正在夺取战旗',
  },
  ...newcomerCollects.map(({ effect, place, ...collect }) => ({
    ...anyLevel,
    ...collect,
    scale: 0.8,
    collectTime: 2000,
    picPath: String(effect),
    height: LOW_OBJECT_HEIGHT,
    places: [place],
  })),
])

/** The types of buffs. They say whether `effect` is the id of a visible effect or a size in percent. */
const BUFF_SHOWS_EFFECT = 1
const BUFF_CHANGES_SIZE = 3
/** What a buff does to a fighter. The scene expects these numbers. */
const FighterState = {
  rooted: 1,
  disarmed: 2,
  silenced: 4,
  hidden: 5,
  afraid: 6,
  invincible: 7,
  translucent: 8,
  cannotCollect: 9,
}

const buffStateRows = rows(BuffStateTemplateInfo, [
  {
    id: buffStates.dazed,
    type: BUFF_SHOWS_EFFECT,
    states: [FighterState.rooted, FighterState.disarmed, FighterState.silenced],
    effect: effects.dazed,
    priority: 4,
  },
  {
    id: buffStates.shielded,
    type: BUFF_SHOWS_EFFECT,
    states: [FighterState.invincible],
    effect: effects.shielded,
    priority: 2,
  },
  { id: buffStates.bleeding, type: BUFF_SHOWS_EFFECT, effect: effects.bleeding, priority: 1 },
  { id: buffStates.giant, type: BUFF_CHANGES_SIZE, effect: 150, priority: 1 },
  { id: buffStates.shadow, states: [FighterState.translucent] },
  // Enemies must see who carries a crystal, also while he is shielded or bleeds.
  {
    id: buffStates.carrier,
    type: BUFF_SHOWS_EFFECT,
    states: [FighterState.cannotCollect],
    effect: effects.carrying,
    priority: 3,
  },
])

export default {
  gateTemplateList: gateRows,
  collectTemplateList: collectRows,
  buffStateTemplateList: buffStateRows,
} satisfies Tables
