import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../tests/support/bytes'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import type { EventDispatcher } from '../core/EventDispatcher'
import type { GameEvent } from '../core/GameEvent'
import { gameData } from '../core/roots'
import type { FashionInfo } from '../features/growth/FashionInfo'
import { FashionItemInfo, OwnedFashion } from '../features/growth/FashionItemInfo'
import { TitleInfo } from '../features/player/TitleList'
import { filled } from '../net/wire'
import { EventNames } from './EventNames'
import { PropertyValue } from './PropertyValue'
import { DailyActivityTemplateInfo } from './templates/DailyActivityTemplateList'
import { FashionStarTemplateInfo, FashionTemplateInfo } from './templates/FashionTemplateList'
import { LilianTemplateInfo } from './templates/LilianTemplateList'
import { TitleTemplateInfo } from './templates/TitleTemplateList'

beforeEach(() => {
  makeRoots()
})

function listen(dispatcher: EventDispatcher, ...types: number[]) {
  const heard: [type: number, data: unknown][] = []
  const listener = ({ type, data }: GameEvent) => heard.push([type, data])
  for (const type of types) dispatcher.addEventListener(type, listener, heard)
  return heard
}

test('daily activities, their boxes and their levels are updated by server messages', () => {
  const { activityInfo, allTemplates } = gameData
  const each = Array.from({ length: 6 }, (_, i) => new PropertyValue(i + 1, 2))
  fillTable(allTemplates.lilianTemplateList, [filled(LilianTemplateInfo, { maxLevel: 60, addAtts: each })])
  const heard = listen(
    activityInfo,
    EventNames.activity_infoUpdate,
    EventNames.activity_awardUpdate,
    EventNames.activity_totalActivityUpdate,
  )

  activityInfo.initInfo(bytes('02 00000003 00000005 00000004 00000001'))
  activityInfo.initInfo(bytes('01 00000003 00000000'))
  expect([...activityInfo.infoList]).toEqual([
    [3, 0],
    [4, 1],
  ])

  activityInfo.initAward(bytes('02 0001 0002 0032'))
  expect([...activityInfo.awardList, activityInfo.activity]).toEqual([1, 2, 50])
  activityInfo.initAward(bytes('00 003c'))
  expect([...activityInfo.awardList, activityInfo.activity]).toEqual([60])

  activityInfo.initTotalActivity(bytes('00000064 00000007'))
  expect(activityInfo.currentAtts).toEqual([4, 2, 2, 2, 2, 2])
  activityInfo.initTotalActivity(bytes('00000005 00000000'))
  expect(activityInfo).toMatchObject({ totalActivity: 5, lilianLevel: 0, currentAtts: [4, 2, 2, 2, 2, 2] })
  expect(heard).toHaveLength(6)

  activityInfo.clearData()
  expect(activityInfo).toMatchObject({ activity: 0, totalActivity: 0, currentAtts: [0, 0, 0, 0, 0, 0] })
  expect(activityInfo.infoList.size).toBe(0)
})

test('activities that are done for today move to the end of the activity page', () => {
  const table = fillTable(
    gameData.allTemplates.dailyActivityTemplateList,
    [2, 4, 7].map(templateId => filled(DailyActivityTemplateInfo, { templateId })),
  )
  gameData.activityInfo.initInfo(bytes('02 00000002 00000000 00000004 00000005'))
  table.sortFunc()
  expect(table._typeList.map(({ templateId }) => templateId)).toEqual([4, 7, 2])
})

test('progress and claimed rewards of the first week are kept until the logout', () => {
  const { feiXianInfo } = gameData
  const heard = listen(feiXianInfo, EventNames.playerInfo_feiXianInfo_Update)
  feiXianInfo.setData(bytes('01 05 00000001 00000002 02 01 02 01 05'))
  feiXianInfo.setData(bytes('00 01 01 01 06'))
  expect([...feiXianInfo.conditionList]).toEqual([[5, 4294967298]])
  expect([[...feiXianInfo.viewGetAward], [...feiXianInfo.itemGetAward]]).toEqual([
    [1, 2],
    [5, 6],
  ])
  expect(heard).toHaveLength(2)
  gameData.clearData()
  expect(feiXianInfo.conditionList.size + feiXianInfo.viewGetAward.size + feiXianInfo.itemGetAward.size).toBe(
    0,
  )
})

test('adding, wearing and removing a title sends one event each', () => {
  const { titleList, allTemplates } = gameData
  fillTable(allTemplates.titleTemplateList, [
    filled(TitleTemplateInfo, { id: 1, type: 8 }),
    filled(TitleTemplateInfo, { id: 2, type: 7 }),
  ])
  const { playerInfo_addTitle, playerInfo_removeTitle, playerInfo_updateTitle } = EventNames
  const heard = listen(titleList, playerInfo_addTitle, playerInfo_removeTitle, playerInfo_updateTitle)
  const title = (id: number, end = 0) => {
    const info = new TitleInfo()
    info.init(id, end)
    return info
  }
  const [first, second, longer] = [title(1), title(2), title(1, 700)]
  for (const info of [first, title(1), second, longer]) titleList.addTitle(info)
  for (const id of [1, 1]) titleList.setCurrentTitleId(id)
  expect(titleList.getTitleCount(8)).toBe(1)
  for (const id of [1, 1]) titleList.removeTitle(id)
  expect(heard).toEqual([
    [playerInfo_addTitle, first],
    [playerInfo_addTitle, second],
    [playerInfo_addTitle, longer],
    [playerInfo_updateTitle, 1],
    [playerInfo_removeTitle, longer],
  ])
  gameData.clearData()
  expect([titleList.getTitle(2), titleList.currentTitleId]).toEqual([undefined, 1])
})

test('updating or wearing an outfit notifies the outfit model', () => {
  const star = filled(FashionStarTemplateInfo, { level: 2, fightValue: 50 })
  fillTable(gameData.allTemplates.fashionTemplateList, [
    filled(FashionTemplateInfo, { templateId: 2003, stars: new Map([[2, star]]) }),
  ])
  const told: unknown[] = []
  Object.assign(gameData.fashionInfo, {
    isFirstUpdate: false,
    clearData() {},
    doDispatch: (...values) => told.push(values),
    doHuaXingDispatch: (...values) => told.push(values),
  } satisfies Partial<FashionInfo>)
  const fashions = new FashionItemInfo(20)
  fashions.setFashions([2003, 2004].map(templateId => filled(OwnedFashion, { templateId, star: 1 })))
  fashions.updateInfo(filled(OwnedFashion, { templateId: 2003, star: 2 }))
  for (const id of [2003, 2003]) fashions.setCurrentHuaxing(id)
  expect(fashions.huaxingList.get(2003)).toMatchObject({ star: 2, template: { fightValue: 50 } })
  expect(fashions.huaxingList.get(2004)).toMatchObject({ star: 1, template: undefined })
  expect(told).toEqual([
    [20, 2003],
    [20, 2003],
  ])
})
