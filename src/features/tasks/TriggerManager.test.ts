import { beforeEach, describe, expect, test, vi } from 'vitest'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'
import { TriggerEventType as Trigger } from '../../data/TriggerEventType'
import { TriggerInfo } from '../../data/TriggerInfo'
import { filled } from '../../net/wire'
import type { UIPanelContainer } from '../../ui/layers/UIPanelContainer'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'

const initTabs = vi.fn()
const close = vi.fn()
let tips: string[]

beforeEach(() => {
  makeRoots()
  vi.clearAllMocks()
  tips = recordTips()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  facade.layerManager.uiPanelContainer = { initTabs, close } as unknown as UIPanelContainer
})

const step = (type: number, action: number, ...params: number[]) =>
  filled(TriggerInfo, { type, action, params })
const say = (descript: string, group = 0) =>
  filled(TriggerInfo, { type: Trigger.moduleEvent, action: Trigger.showQuickTip, descript, group })
const wait = (group = 0) => filled(TriggerInfo, { action: Trigger.waitToNext, group })
const next = () => facade.dispatcher.tell(EventNames.global_triggerNext, Trigger.waitToNext)

describe('triggers run in groups:', () => {
  test.each([
    [
      'a group runs from its last trigger to its first',
      [say('甲'), say('乙'), say('丙')],
      ['丙', '乙', '甲'],
    ],
    ['a wait replaces the first trigger of its group', [say('甲'), wait(), say('乙')], ['乙']],
    ['the next group runs after the event', [wait(), say('甲'), say('乙', 1)], ['甲', '乙']],
    ['without a wait the next group does not run', [say('甲'), say('乙', 1)], ['甲']],
    [
      'a trigger of an unknown type does nothing',
      [step(Trigger.fly, Trigger.walkToNpc, 1), say('甲')],
      ['甲'],
    ],
  ])('%s', (_name, steps, expected) => {
    facade.triggerManager.handlerList(steps)
    next()
    next()
    expect(tips).toEqual(expected)
  })
})

describe('a trigger opens a panel if the player has its level:', () => {
  test.each([
    ['the pet', Trigger.popupWaiguanPanel, 2, 9, '10级开放'],
    ['the pet', Trigger.popupWaiguanPanel, 2, 10, PanelTabType.advance],
    ['a page that requires no level', Trigger.popupWaiguanPanel, 8, 1, PanelTabType.advance],
    ['copies', Trigger.popupCopyPanel, 0, 39, '40级开放'],
    ['the rankings', Trigger.popupRankPanel, 1, 55, PanelTabType.rank],
    ['the bonds', Trigger.popupOathPanel, 0, 65, PanelTabType.sheJiao_jieYi],
    ['bounties, which wait for their hour', Trigger.popupTGXSPanel, 0, 80, '活动尚未开启'],
  ])('%s (action %i, page %i) at level %i', (_name, action, page, level, expected) => {
    gameData.selfPlayerInfo!.level = level
    facade.triggerManager.handlerList([step(Trigger.popup, action, page)])
    expect(tips[0] ?? initTabs.mock.calls[0]?.[1]).toBe(expected)
  })
})

test('walks to NPCs that are started in a copy wait until its end, and only the last counts', () => {
  const walks = recordEvents(facade.dispatcher, 'trigger_walkToNpc', 'trigger_walkToMonster')
  const to = (id: number) => facade.triggerManager.handlerList([step(Trigger.walk, Trigger.walkToNpc, id)])
  gameData.copyInfo.currentId = 50201
  to(1)
  to(2)
  facade.triggerManager.handlerList([step(Trigger.walk, Trigger.walkToMonster, 3)])
  expect(walks).toHaveLength(1)
  gameData.copyInfo.currentId = -1
  facade.triggerManager.handlerList([gameData.selfPlayerInfo!.outCopyTrigger!])
  expect(walks).toEqual([
    ['trigger_walkToMonster', 3],
    ['trigger_walkToNpc', 2],
  ])
})
