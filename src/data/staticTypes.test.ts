import { beforeEach, expect, test, vi } from 'vitest'
import { recordEvents } from '../../tests/support/recordEvents'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { CategoryType } from './CategoryType'
import { ColorType } from './ColorType'
import { CommonStaticType } from './CommonStaticType'
import { DirType } from './DirType'
import { EventNames } from './EventNames'
import { NameType } from './NameType'
import { PanelTabType } from './PanelTabType'
import { PropertyType } from './PropertyType'
import { ProtocolCodes } from './ProtocolCodes'
import { ReminderType } from './ReminderType'

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
})

test.each([
  ['message codes', ProtocolCodes],
  ['events', EventNames],
  ['red dots', ReminderType],
])('no two %s share a number', (_, table) => {
  const numbers = Object.values(table)
  expect([...new Set(numbers)]).toEqual(numbers)
})

test('the patterns for rich texts match the first link, coloured text or emoticon', () => {
  const { colorPattern, triggerPattern, facePattern, faceSignList } = CommonStaticType
  expect('x[0xff0000]one[-]two[-]'.match(colorPattern)?.[0]).toBe('[0xff0000]one[-]')
  expect('{a}{3$1}{4$2}'.match(triggerPattern)?.[0]).toBe('{3$1}')
  expect('#Aa#bi'.match(facePattern)?.[0]).toBe('#bi')
  expect([
    faceSignList.length,
    faceSignList[0],
    faceSignList[25],
    faceSignList[26],
    faceSignList[34],
  ]).toEqual([35, 'aa', 'az', 'ba', 'bi'])
})

test.each([
  [10, 10, 'rightBottom'],
  [-10, 10, 'leftBottom'],
  [10, -10, 'rightTop'],
  [-10, -10, 'leftTop'],
  [10, 0, 'rightBottom'],
  [0, 0, 'rightBottom'],
  [0, 10, 'rightBottom'],
  [0, -10, 'rightTop'],
  [-10, 0, 'leftBottom'],
] as const)('a character that looks towards (%i, %i) faces %s', (x, y, dir) => {
  expect(DirType.getDir({ x: 0, y: 0 }, { x, y })).toBe(DirType[dir])
})

test('a category of appearance equipment leads to its companion and slot, and back', () => {
  const { style_Horse, style_Pet, style_Cloth } = CommonStaticType
  expect(CategoryType.getAdvanceEquipPlace(213)).toEqual([style_Horse, 3])
  expect([199, 270].map(id => CategoryType.getAdvanceEquipPlace(id))).toEqual([null, null])
  expect(
    [style_Pet, style_Horse, style_Cloth].map(type => CategoryType.getAdvanceEquipCategoryId(type, 3)),
  ).toEqual([203, 213, 0])
  const ids = [0, 1, 99, 100, 150, 209, 210, 269, 270, 1999, 2000]
  expect(ids.map(id => CategoryType.getCategoryName(id))).toEqual([
    '未知',
    '人物装备',
    '人物装备',
    '仙宠装备',
    '仙宠装备',
    '仙宠装备',
    '坐骑装备',
    '神剑装备',
    '物品',
    '物品',
    '未知',
  ])
})

test.each([
  [0, 0, 0, 0],
  [25, 0, 12500, 250],
  [26, 0, 13300, 266],
  [30, 1, 24750, 330],
  [50, 2, (25000 + 7500 + 8000 + 6000 + 4000 + 2000) * 3, 1050],
])(
  'appearance equipment (star %i, quality %i): combat power %i, %i furnace experience',
  (star, quality, fight, value) => {
    expect(CategoryType.getWaiXingFight(star, quality)).toBe(fight)
    expect(CategoryType.getWaiXingEquipRongLianByQuality(star, quality)).toBe(value)
  },
)

test('properties are converted to combat power and back', () => {
  expect([PropertyType.getFight(1, 10), PropertyType.getFight(8, 7), PropertyType.getFight(3, 500)]).toEqual([
    50, 7, 0,
  ])
  expect([PropertyType.getProperty(9, 99), PropertyType.getProperty(19, 80)]).toEqual([4, 0])
  expect([7, 29].map(id => PropertyType.getNameByType(id))).toEqual(['移动速度', '29'])
})

test('colours are read from texts and written as rich text markup', () => {
  expect(ColorType.getColorStrByQuality('剑', 4)).toBe('[0xEA6E00]剑[-]')
  expect(ColorType.stringToColor3b('0aFF10')).toEqual({ r: 10, g: 255, b: 16 })
})

test('immortal ranks, careers, companions and outfits have names', () => {
  expect([undefined, 0, 1, 2, 10, 11].map(rank => NameType.getXianweiName(rank))).toEqual([
    '无仙位',
    '无仙位',
    '无仙位',
    '散仙',
    '天尊',
    '',
  ])
  expect([1, 2, 3, undefined].map(career => NameType.getCareerName(career))).toEqual(['逍遥', '玄女', '', ''])
  const { style_Pet, style_Cloth, style_fashion_wing } = CommonStaticType
  expect([NameType.getAdvanceName(style_Pet), NameType.getAdvanceName(style_Cloth)]).toEqual(['仙宠', ''])
  expect(NameType.getFashionName(style_fashion_wing)).toBe('幻羽')
})

test.each([
  [0, 0, ''],
  [5, 4, '五'],
  [10, 9, '十'],
  [11, 90, '十一'],
  [15, 94, '十五'],
  [20, 19, '二十'],
  [21, 190, '二十一'],
  [99, 898, '九十九'],
])('the number %i has the label digits %i and the Chinese text "%s"', (n, digits, text) => {
  expect(NameType.getChineseNumber(n)).toBe(digits)
  expect(NameType.getChineseNumber2(n)).toBe(text)
})

test('opening a tab opens its module, with the tab and the data of the caller', () => {
  const open = vi.spyOn(facade.moduleManager, 'openModule').mockReturnValue(null)
  const heard = recordEvents(facade.dispatcher, 'warPlacePanel', 'common_friendSelectItem')
  PanelTabType.handleByTab(PanelTabType.weaponPot, 'x')
  PanelTabType.handleByTab(PanelTabType.sheJiao_friend, 7)
  PanelTabType.handleByTab(PanelTabType.warPlace, 3)
  PanelTabType.handleByTab(PanelTabType.homeLianDan, 1)
  expect(open.mock.calls).toEqual([
    [5, [605, 'x']],
    [9, [904, 7]],
  ])
  expect(heard).toEqual([['common_friendSelectItem'], ['warPlacePanel', 3]])
})

test('every tab that belongs to a window has a title', () => {
  const tabs = PanelTabType.allTabs.flat()
  expect(tabs.filter(tab => PanelTabType.getTabTitle(tab) === '')).toEqual([])
  expect(PanelTabType.getTabTitle(PanelTabType.homeLianDan)).toBe('')
  expect(PanelTabType.getTabTitle(PanelTabType.holiday)).toBe('国庆欢乐七日行')
  expect(tabs).not.toContain(PanelTabType.holiday)
})

test.each([
  { day: 2, level: 47, looked: 60, hidden: ['weaponStone', 'weaponSoul', 'weaponPot'] },
  { day: 2, level: 48, looked: 60, hidden: [] },
  { day: 1, level: 99, looked: 99, hidden: ['lookSoul', 'waiGuan_soul', 'tuJianYaoJing'] },
  { day: 2, level: 99, looked: 4, hidden: ['lookWaiguan', 'lookSoul'] },
] as const)(
  'on day $day at level $level, with the profile of a level $looked player, the hidden tabs are $hidden',
  ({ day, level, looked, hidden }) => {
    gameData.serverTime.getOpenDayByCurrentTime = () => day
    gameData.selfPlayerInfo!.level = level
    gameData.lookInfo = { playerInfo: { level: looked } } as typeof gameData.lookInfo
    const groups = [
      PanelTabType.weaponTabGroup,
      PanelTabType.lookTab,
      PanelTabType.waiGuanTab,
      PanelTabType.tuJianTab,
    ]
    const shown = groups.flat().filter(tab => !PanelTabType.isCanShow(tab))
    expect(new Set(shown)).toEqual(new Set(hidden.map(tab => PanelTabType[tab])))
  },
)
