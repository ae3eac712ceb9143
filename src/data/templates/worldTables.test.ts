import { beforeEach, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { filled } from '../../net/wire'
import { CommonStaticType } from '../CommonStaticType'
import { PropertyValue } from '../PropertyValue'
import {
  AdvanceStageInfo,
  AdvanceStarInfo,
  AdvanceTemplateList,
  AdvanceTypeTemplate,
} from './AdvanceTemplateList'
import { BaoShiTemplateInfo, BaoShiTemplateList } from './BaoShiTemplateList'
import { HunPoTemplateInfo, HunPoTemplateList } from './HunPoTemplateList'
import { MapTemplateInfo, MapTemplateList } from './MapTemplateList'
import { MarryOathTemplateInfo, MarryOathTemplateList } from './MarryOathTemplateList'
import { MonsterTemplateInfo, MonsterTemplateList } from './MonsterTemplateList'
import { NpcTemplateInfo, NpcTemplateList } from './NpcTemplateList'
import { OpenActivityTemplateInfo, OpenActivityTemplateList } from './OpenActivityTemplateList'

const { sheJiao_marry, style_Horse } = CommonStaticType

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
})

test('five stars make a stage, and each star refers to its stage', () => {
  const stage = (...indices: number[]) =>
    filled(AdvanceStageInfo, { stars: indices.map(starIndex => filled(AdvanceStarInfo, { starIndex })) })
  const table = fillTable(new AdvanceTemplateList(), [
    filled(AdvanceTypeTemplate, {
      type: style_Horse,
      stages: [stage(1, 2, 3, 4, 5), stage(6, 7, 8, 9, 10), stage()],
    }),
  ])
  expect([0, 1, 5, 6, 11].map(star => [table.getStageByStar(star), table.getCurrentStar(star)])).toEqual([
    [0, 0],
    [1, 1],
    [1, 5],
    [2, 1],
    [3, 1],
  ])
  expect([table.getMaxStage(style_Horse), table.getMaxStage(99)]).toEqual([2, 0])
  expect(table.getStageInfo(style_Horse, 7)).toBe(table.getStarInfo(style_Horse, 9)!.parentStage)
  expect(table.getStageInfo(style_Horse, 11)).toBeUndefined()
})

/** A table with these ranges of levels for the souls of one companion, or for rings. */
function souls(type: number, ...ranges: [level: number, grade: number, gain: number][]) {
  return fillTable(
    new HunPoTemplateList(),
    ranges.map(([level, needStarCount, gain]) =>
      filled(HunPoTemplateInfo, {
        level,
        type,
        needStarCount,
        needItem: [1, gain],
        growth: { baseFight: 100, perFight: 10, attList: [new PropertyValue(1, gain)] },
      }),
    ),
  )
}

test('the properties of a marriage ring are the sum of what its levels add', () => {
  const table = souls(sheJiao_marry, [10, 1, 5], [20, 2, 8])
  const totals = [0, 10, 15, 20, 30].map(level => table.getXinWuTotalProperty(sheJiao_marry, level).get(1))
  expect(totals).toEqual([0, 50, 90, 130, 130])
  expect([11, 20, 21].map(level => table.getXinWuAddProperty(sheJiao_marry, level)?.get(1))).toEqual([
    8,
    8,
    undefined,
  ])
  expect([11, 21].map(level => table.getXinWuNeedCount(sheJiao_marry, level))).toEqual([8, 0])
  expect([undefined, 0, 1, 2].map(grade => table.getMaxLevel(sheJiao_marry, grade))).toEqual([20, 0, 10, 20])
  expect(table.getXinWuTotalProperty(99, 5)).toEqual(new Map())
})

test('the combat power of a companion soul rises for eight levels, then starts again', () => {
  const table = souls(style_Horse, [16, 0, 50])
  expect([0, 1, 8, 9, 16, 17].map(level => table.getFightByLevel(style_Horse, level))).toEqual([
    0, 110, 180, 110, 180, 0,
  ])
  // The attack gets half of the combat power of 180, and each of its points is worth 5.
  expect(table.getTotalPropertyByLevel(style_Horse, 8)).toEqual(new Map([[1, 18]]))
  expect([0, 17].map(level => table.getTotalPropertyByLevel(style_Horse, level).get(1))).toEqual([0, 0])
})

test('the level of a gem depends on its experience', () => {
  const table = fillTable(
    new BaoShiTemplateList(),
    [3, 1, 2].map(level => filled(BaoShiTemplateInfo, { id: level, type: 1, level, needExp: level * 100 })),
  )
  const levels = [99, 100, 250, 300].map(exp => [
    table.getTemplateByTypeAndExp(1, exp)?.level,
    table.getNextTemplateByTypeAndExp(1, exp)?.level,
  ])
  expect(levels).toEqual([
    [undefined, 1],
    [1, 2],
    [2, 3],
    [3, undefined],
  ])
  expect(table.getNextTemplateByTypeAndExp(9, 1)).toBeUndefined()
})

test('rings are sorted by price, but the best one is that of the highest grade', () => {
  const table = fillTable(
    new MarryOathTemplateList(),
    [
      [1, 99],
      [3, 520],
      [2, 1314],
    ].map(([id, fee]) => filled(MarryOathTemplateInfo, { id, fee, type: sheJiao_marry })),
  )
  expect(table.getTemplateList(sheJiao_marry)!.map(({ id }) => id)).toEqual([2, 3, 1])
  expect(table.getBestTempInfo(sheJiao_marry)!.id).toBe(3)
  expect([1, 3].map(grade => table.isCanAdvance(sheJiao_marry, grade))).toEqual([true, false])
  expect(table.isCanAdvance(99, 0)).toBe(false)
})

test('the digits of operateType determine how players can interact with a monster', () => {
  const table = fillTable(new MonsterTemplateList(), [
    filled(MonsterTemplateInfo, { id: 1, sceneId: 5, operateType: 12 }),
    filled(MonsterTemplateInfo, { id: 2, sceneId: 5, operateType: 10011100 }),
  ])
  const { canBeAttack, canBeSelect, isShowName, characterType } = table.getMonster(1)!
  expect([canBeAttack, canBeSelect, isShowName, characterType]).toEqual([false, true, true, 2])
  const second = table.getMonster(2)!
  expect([
    second.canBeAttack,
    second.canBeSelect,
    second.canBeAFKSelect,
    second.isShowName,
    second.showShadow,
  ]).toEqual([true, false, false, false, false])
  expect(table.mapMonsterList.get(5)).toEqual([second])
})

test('bosses with more hit points have more stacked hit point bars', () => {
  const table = new MonsterTemplateList()
  const millions = [0, 3, 3.000001, 9.9, 10, 49, 50, 2999, 3000]
  expect(millions.map(count => table.getMonsterHpBarCount(count * 1000000))).toEqual([
    3, 3, 5, 5, 10, 15, 20, 45, 50,
  ])
})

test('only NPCs with a figure are placed on their map', () => {
  const table = new NpcTemplateList()
  const people = [
    [1, 5, 9],
    [2, 5, 0],
    [3, 6, 0],
  ].map(([templateId, mapId, figureId]) => filled(NpcTemplateInfo, { templateId, mapId, figureId }))
  fillTable(table, people)
  expect(table.getNpcByScene(5)!.map(({ templateId }) => templateId)).toEqual([1])
  expect([table.getNpcByScene(6), table.getNpcByScene(7)]).toEqual([[], undefined])
  expect(table.getNpc(3)!.templateId).toBe(3)
  fillTable(table, [])
  expect(table.getNpcByScene(5), 'reading the table again replaces it').toBeUndefined()
})

test('the border of a safe area is not safe', () => {
  const map = filled(MapTemplateInfo, { safeAreas: [{ x: 10, y: 10, width: 20, height: 20 }] })
  expect([10, 11, 29, 30].map(x => map.isInSafeArea({ x, y: 20 }))).toEqual([false, true, true, false])
})

test('reading the map table again replaces all maps', () => {
  const table = new MapTemplateList()
  for (const mapId of [1, 2]) fillTable(table, [filled(MapTemplateInfo, { mapId })])
  expect([1, 2].map(id => table.getMap(id)?.mapId)).toEqual([undefined, 2])
})

const DAY = 86400
/** A Wednesday. The tests make it the third day of the server. */
const NOW = Date.UTC(2030, 4, 15, 4) / 1000

test('events run on their days of the server, between their dates or on their weekday', () => {
  gameData.openServerTime = NOW - 2 * DAY
  gameData.serverTime.getSystemTimeSec = () => NOW
  const always = { openServerBegin: 1, openServerEnd: 99, beginDate: 0, endDate: NOW + 9 * DAY }
  const table = fillTable(
    new OpenActivityTemplateList(),
    [
      { id: 1, showType: 3, weeks: 3, endDate: 0 },
      { id: 2, showType: 4, weeks: 4 },
      { id: 3, showType: 1 },
      { id: 4, showType: 1 },
      { id: 5, showType: 5, endDate: NOW + DAY },
      { id: 6, showType: 6, openServerEnd: 4 },
      { id: 7, showType: 7, openServerEnd: 3 },
      { id: 8, showType: 8, beginDate: NOW + 1 },
      { id: 9, showType: 9, endDate: NOW },
      { id: 10, showType: 101 },
      { id: 11, showType: 102 },
      { id: 12, showType: 111 },
      { id: 13, showType: 30 },
    ].map(values => filled(OpenActivityTemplateInfo, { ...always, ...values })),
  )
  table.updateList()
  table.updateList()
  const ids = (rows: OpenActivityTemplateInfo[]) => rows.map(({ id }) => id)
  expect(ids(table.openInfoList)).toEqual([1, 3, 4, 5, 6, 13])
  expect(table.typeList).toEqual([3, 1, 5, 6, 30])
  expect(table.countDownTypeList, 'events that end within a day').toEqual([3, 5, 6])
  expect([ids(table.loginGiftList), ids(table.openLeiChongList), ids(table.getHolidaySignList())]).toEqual([
    [10],
    [11],
    [12],
  ])
  expect([...table.waiXingChongJieList.keys()]).toEqual([13])
})
