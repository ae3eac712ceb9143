import { beforeEach, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { HolidayInfo } from '../../features/welfare/HolidayInfo'
import { filled } from '../../net/wire'
import { BossTemplateInfo, BossTemplateList } from './BossTemplateList'
import { CollectTemplateInfo, CollectTemplateList } from './CollectTemplateList'
import { DouShenTemplateInfo, DouShenTemplateList } from './DouShenTemplateList'
import { EffectTemplateInfo } from './EffectTemplateList'
import { ExchangeTemplateInfo, ExchangeTemplateList, ExchangeTemplateTypeInfo } from './ExchangeTemplateList'
import { FashionTemplateInfo, FashionTemplateList } from './FashionTemplateList'
import { FeiXianTemplateInfo, FeiXianTemplateList } from './FeiXianTemplateList'
import { FigureTemplateInfo } from './FigureTemplateList'
import { HomePetTemplateInfo, HomePetTemplateList } from './HomePetTemplateList'
import { SkillTemplateInfo, SkillTemplateList } from './SkillTemplateList'
import { TimingActivityTemplateInfo, TimingActivityTemplateList } from './TimingActivityTemplateList'
import { TuJianTemplateInfo, TuJianTemplateList } from './TuJianTemplateList'

beforeEach(() => {
  makeRoots()
})

test('world bosses are sorted by id', () => {
  const table = fillTable(
    new BossTemplateList(),
    [3005, 3001, 3003].map(monsterId => filled(BossTemplateInfo, { monsterId })),
  )
  expect(table.sortList.map(({ monsterId }) => monsterId)).toEqual([3001, 3003, 3005])
  expect(table.getTemplate(3003)).toBe(table.sortList[1])
})

test('each range of ranks in the duel ranking has its own NPC guard', () => {
  const table = fillTable(
    new DouShenTemplateList(),
    [11, 1, 51, 4].map(min => filled(DouShenTemplateInfo, { min })),
  )
  expect([0, 1, 3, 4, 11, 500].map(rank => table.getInfoByRank(rank)?.min)).toEqual([
    undefined,
    1,
    1,
    4,
    11,
    51,
  ])
})

test('an effect loads its default sprite sheet if it has one', () => {
  const paths = [0, 12].map(defaultPath =>
    filled(EffectTemplateInfo, { picPath: 5, defaultPath }).getLoadPath(),
  )
  expect(paths).toEqual(['res/imgs/effects/5.png', 'res/imgs/effects/12.png'])
})

test('an exchange page opens and closes by the server clock', () => {
  const entry = filled(ExchangeTemplateInfo, { id: 9 })
  const page = { startTime: 1000, endTime: 2000 }
  const table = fillTable(new ExchangeTemplateList(), [
    filled(ExchangeTemplateTypeInfo, { ...page, showType: 1, exchangeInfoList: [entry] }),
    filled(ExchangeTemplateTypeInfo, { ...page, showType: 2, limitDateType: 1 }),
  ])
  const openAt = (seconds: number) => {
    gameData.serverTime.syncTime(seconds)
    return [1, 2, 3].filter(type => table.getInfoByShowType(type))
  }
  expect([999, 1000, 1999, 2000].map(openAt)).toEqual([[], [1], [1], []])
  expect(table.getInfoById(9)?.target?.showType).toBe(1)
})

test('outfits are found by id, type and career', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  makeRoots({ isWin: true })
  const fashion = (templateId: number, carrer: number) =>
    filled(FashionTemplateInfo, { templateId, type: 20, carrer })
  const table = fillTable(new FashionTemplateList(), [fashion(2003, 1), fashion(2004, 2)])
  fillTable(table, [fashion(2003, 1)])
  expect(table.getFashion('2003')).toBe(table.getList(20)?.[2])
  expect(table.getListByTypeAndCarrer(20, 1)).toHaveLength(2)
  expect([table.getListByTypeAndCarrer(20, 3), table.getListByTypeAndCarrer(21, 1)]).toEqual([[], undefined])
  expect(report).not.toHaveBeenCalled()
  expect(table.getFashion(5)).toBeUndefined()
  expect(String(report.mock.calls[0][0])).toContain('时装模板数据为空，id：5')
  report.mockRestore()
})

test('the default figure is drawn while extension packs are missing', () => {
  const { gameData } = makeRoots({ plusList: ['h1'] })
  const figure = (id: number, values: Partial<FigureTemplateInfo>) =>
    filled(FigureTemplateInfo, { id, ...values })
  fillTable(gameData.allTemplates.figureTemplateList, [
    figure(1, { _path: 'dragon', frameType: 1, defaultFigure: 2 }),
    figure(2, { _path: 'wolf', frameType: 2 }),
    figure(3, { _path: 'lost', defaultFigure: 99 }),
  ])
  const look = (id: number) => {
    const row = gameData.allTemplates.figureTemplateList.getFigure(id)
    return [row?.getPicPath(), row?.frameType]
  }
  expect([1, 2, 3].map(look)).toEqual([
    ['wolf', 1],
    ['wolf', 2],
    ['lost', 0],
  ])
  gameData.kuozhanList = []
  expect(look(1)).toEqual(['dragon', 1])
})

test('each day of the first week opens a page of goals', () => {
  const table = fillTable(
    new FeiXianTemplateList(),
    [2, 1, 3, 1].map(days => filled(FeiXianTemplateInfo, { days })),
  )
  const created = Date.UTC(2024, 0, 10, 20)
  gameData.selfPlayerInfo = filled(SelfPlayerInfo, { createRoleTime: created })
  const openAt = (hours: number) => {
    gameData.serverTime.syncTime(created / 1000 + hours * 3600)
    return table.getCountDownTypeList()
  }
  expect([openAt(1), openAt(5), openAt(100)]).toEqual([[1], [2, 1], [2, 1, 3]])
  expect(table.infoList.get(1)).toHaveLength(2)
})

test('the level of the home pet depends on its number of feedings', () => {
  const table = fillTable(
    new HomePetTemplateList(),
    [10, 50, 100].map((minExp, i) => filled(HomePetTemplateInfo, { level: i + 1, minExp, look: [3001, 10] })),
  )
  expect([9, 10, 99, 1000].map(exp => table.getInfoByExp(exp)?.level)).toEqual([undefined, 1, 2, 3])
  expect(table.getInfoByLevel(1)).toMatchObject({ effectId: 3001, pos: { x: 10, y: 0 }, scale: 1 })
})

test('a god weapon replaces the career skills', () => {
  const table = new SkillTemplateList()
  expect(table.getChangeSkillId(4112, 2), 'no change before the table is read').toBe(4112)
  fillTable(table, [filled(SkillTemplateInfo, { templateId: 4612, name: '烈焰', iconPath: 'fire' })])
  const ids = [
    [4112, 2],
    [3103, 3],
    [4112, 0],
    [3101, 5],
    [3960, 1],
  ].map(([id, weapon]) => table.getChangeSkillId(id, weapon))
  expect(ids).toEqual([4612, 3703, 4112, 3101, 3960])
  expect(table.getSkillName(4112, 2)).toBe('烈焰')
  expect(table.getSkillFullPath(4112, 2)).toBe('res/imgs/skillIcon/fire.png')
  expect([table.getSkillName(4112, 0), table.getSkillIconPath(4112, 0)]).toEqual(['', ''])
  expect(table.getSkillListByCareer(0)).toBe(table.getSkillListByCareer(2))
  expect([1, 2, 3, 5, 9].map(type => table.getSkillTypeName(type))).toEqual([
    '人物',
    '未知',
    '坐骑',
    '法宝',
    '仙宠',
  ])
})

test('events with double rewards are listed only during a holiday event', () => {
  const activity = (templateId: number, startTime: number, day: number[]) =>
    filled(TimingActivityTemplateInfo, { templateId, startTime, day })
  const table = fillTable(new TimingActivityTemplateList(), [
    activity(1, 300, [7]),
    activity(20, 200, [6, 7]),
    activity(32, 400, [7]),
    activity(2, 100, [1, 7]),
    activity(3, 50, [1]),
  ])
  const sunday = new Date(2024, 0, 7, 12).getTime() / 1000
  gameData.serverTime.syncTime(sunday)
  const todayWith = (isHoliday: boolean) => {
    Object.assign(gameData.holidayInfo, {
      getDoubleIsShow: () => isHoliday,
      clearData() {},
    } satisfies Partial<HolidayInfo>)
    table.updateList()
    return table.todayList.map(({ templateId }) => templateId)
  }
  expect([todayWith(false), todayWith(true)]).toEqual([
    [2, 1],
    [2, 20, 1, 32],
  ])
})

test('the place of a collect point is chosen at random only once', () => {
  const places = Array.from({ length: 50 }, (_, x) => ({ x, y: 0 }))
  const table = fillTable(new CollectTemplateList(), [filled(CollectTemplateInfo, { id: 1, places })])
  const drawn = Array.from({ length: 9 }, () => table.getCollect(1)!.pos)
  expect(places).toContainEqual(drawn[0])
  expect(new Set(drawn).size).toBe(1)
})

test('atlas pages and outfit sets are distinguished by their ids', () => {
  const table = fillTable(
    new TuJianTemplateList(),
    [10000, 9999].map(id => filled(TuJianTemplateInfo, { id })),
  )
  expect(table.getTuJianList().map(({ id }) => id)).toEqual([10000])
  expect(table.getHuanZhuangList().map(({ id }) => id)).toEqual([9999])
})
