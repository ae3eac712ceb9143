import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { ModuleBase } from '../../core/ModuleBase'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { engine } from '../../engine/engine'
import { Label } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import type { PlayerInfoTester } from '../../features/hud/PlayerInfoTester'
import { LookInfo } from '../../features/player/LookInfo'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { TabSheetButton } from '../common/TabSheetButton'
import { QVNode } from '../widgets/QVNode'
import type { UIPanelContainer } from './UIPanelContainer'

const { bag, fashion, property, shop, tabGroup1, tabGroup2, weaponGod, weaponStone, weaponTabGroup } =
  PanelTabType
let container: UIPanelContainer
/** The requests for panels, each with the tab and its data. */
let asked: unknown[][]

/** A feature whose panels have the number of their tab as their name. */
class Feature extends ModuleBase {
  override setup(data: [tab: number, data?: unknown]) {
    asked.push(data)
    const [tab] = data
    const panel = new QVNode()
    panel.name = String(tab)
    container.showPanel(panel, tab)
  }

  override reenter(data: [tab: number, data?: unknown]) {
    this.setup(data)
  }
}

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.level = 1
  for (const id of [ModuleIds.role, ModuleIds.shop, ModuleIds.weapon, ModuleIds.look]) {
    facade.moduleManager.setMaker(id, () => new Feature())
  }
  facade.layerManager.setupUIPanel()
  container = facade.layerManager.uiPanelContainer!
  asked = []
})

const screen = () => readScreen(facade.layerManager.fixPanelContainer)
const reads = (text: string) => screen().some(seen => seen.text === text)
/** Finds the button of a tab by its title. */
const findTab = (title: string) => screen().find(({ text }) => text === title && text !== '')
const tap = ({ x, y }: { x: number; y: number }) => new Finger().tap(x, y)
const current = () => container.getCurrentPanel()?.name

describe('the window with tabs', () => {
  test('opens at the requested tab, or at the first one', () => {
    container.initTabs(tabGroup1, fashion, 'data')
    expect([current(), asked, facade.layerManager.mapLayer.visible]).toEqual([
      String(fashion),
      [[fashion, 'data']],
      false,
    ])
    container.initTabs(tabGroup2, bag)
    expect(current()).toBe(String(shop))
  })

  test('requests each panel once, and shows one panel at a time', () => {
    container.initTabs(tabGroup1)
    const first = container.getCurrentPanel()
    tap(findTab('属性')!)
    expect([current(), first!.parent]).toEqual([String(property), null])
    const tabs = container.children.flatMap(({ children }) => children)
    expect(tabs.filter(tab => tab instanceof TabSheetButton && tab.getSelected())).toHaveLength(1)
    container.initTabs(tabGroup1, bag)
    expect([container.getCurrentPanel(), first!.parent]).toEqual([first, container])
    container.initTabs(tabGroup1, shop)
    expect([current(), asked.length]).toEqual([String(bag), 2])
  })

  test('has no gap for a locked tab, which can still be opened by its number', () => {
    container.initTabs(weaponTabGroup)
    expect(['神兵', '强化', '宝石'].map(title => findTab(title)?.text)).toEqual(['神兵', '强化', undefined])
    container.initTabs(weaponTabGroup, weaponStone)
    expect(current()).toBe(String(weaponStone))
    container.initTabs(weaponTabGroup, weaponGod)
    expect(findTab('宝石')).toBeUndefined()
    gameData.selfPlayerInfo!.setLevel(LevelType.baoshiLevel)
    expect(findTab('宝石')).toBeDefined()
  })

  test('opens the group of a tab when a feature shows the tab’s panel', () => {
    container.showPanel(new QVNode(), weaponGod)
    expect([current(), asked]).toEqual([String(weaponGod), [[weaponGod, undefined]]])
  })

  test('disposes the panel of a tab when its feature shows another one', () => {
    container.initTabs(tabGroup1, fashion)
    const first = container.getCurrentPanel()!
    const second = new QVNode()
    container.showPanel(second, fashion)
    expect([first.isDisposed, container.getCurrentPanel(), second.parent]).toEqual([true, second, container])
    engine.step()
    expect(container.parent).not.toBeNull()
  })

  test('closes when the visible panel is disposed, and recreates other disposed panels', () => {
    container.initTabs(tabGroup1, fashion)
    const first = container.getCurrentPanel()!
    container.initTabs(tabGroup1, property)
    first.dispose()
    engine.step()
    expect(container.parent, 'another one is in view').not.toBeNull()
    container.initTabs(tabGroup1, fashion)
    expect([container.getCurrentPanel() === first, current()]).toEqual([false, String(fashion)])
    container.getCurrentPanel()!.dispose()
    engine.step()
    expect([container.parent, facade.layerManager.mapLayer.visible]).toEqual([null, true])
  })

  test('stays open if a closing panel opens another group', () => {
    container.initTabs(tabGroup1)
    container.getCurrentPanel()!.own({ dispose: () => container.initTabs(weaponTabGroup) })
    container.close()
    expect([current(), container.parent !== null]).toEqual([String(weaponGod), true])
    container.getCurrentPanel()!.own({ dispose: () => container.initTabs(weaponTabGroup) })
    container.initTabs(tabGroup2)
    expect([current(), reads('神兵')]).toEqual([String(shop), false])
  })

  test('does not open tabs that no feature provides', () => {
    facade.moduleManager.complete()
    container.initTabs(PanelTabType.tuJianTab)
    container.initTabs([bag, PanelTabType.tuJian], PanelTabType.tuJian)
    expect([container.parent, facade.layerManager.mapLayer.visible]).toEqual([null, true])
    container.initTabs([PanelTabType.tuJian, bag])
    expect([
      current(),
      screen().some(({ text }) => text === PanelTabType.getTabTitle(PanelTabType.tuJian)),
    ]).toEqual([String(bag), false])
  })

  test('leaks no objects when it is opened and closed two hundred times', () => {
    const open = () => {
      container.initTabs(tabGroup1, property)
      tap(findTab('时装')!)
      const frame = container.children.find(node => node.getChildByName('closeBtn'))!
      new Finger().press(frame.getChildByName('closeBtn')!)
      engine.step()
    }
    open()
    engine.step()
    const before = countLiveObjects()
    for (let i = 0; i < 200; i++) open()
    engine.step()
    expect(countLiveObjects()).toEqual(before)
    expect([screen().length, facade.layerManager.mapLayer.visible]).toEqual([1, true])
  })
})

describe('the red dots of tabs', () => {
  /** The titles of all tabs with a red dot. */
  function findRedDots(node: Node = container): string[] {
    const isDot = node instanceof Sprite && node.getSpriteFrame()?.name === 'icon/ui_numTipIcon.png'
    const title = isDot ? node.parent!.children.find(child => child instanceof Label) : null
    return title ? [title.text] : node.children.flatMap(child => findRedDots(child))
  }

  test('are updated with the reminders', () => {
    const counters = { bagItemNum: 0, bagEquipNum: 1, fasionNum: 1 }
    facade.playerInfoTester = counters as unknown as PlayerInfoTester
    container.initTabs(tabGroup1)
    expect(findRedDots()).toEqual(['背包', '时装'])
    Object.assign(counters, { bagEquipNum: 0, fasionNum: 0 })
    facade.dispatcher.tell(EventNames.common_popData, 33)
    expect(findRedDots()).toEqual(['时装'])
    facade.dispatcher.tell(EventNames.common_popData, 0)
    expect(findRedDots()).toEqual([])
  })
})

test('an inspected player is shown after three answers, and closing leads back to the list', () => {
  const look = {
    initDataFinish1: true,
    initDataFinish2: true,
    initDataFinish3: false,
    lookType: 1,
    panelType: 3,
  }
  const openLastPanel = vi.fn()
  gameData.lookInfo = Object.assign(new LookInfo(), look, { openLastPanel })
  gameData.lookInfo.playerInfo.level = 1
  const answer = () => facade.dispatcher.tell(EventNames.look_InfoReturn)
  answer()
  expect(current()).toBeUndefined()
  gameData.lookInfo.initDataFinish3 = true
  answer()
  expect([current(), gameData.lookInfo.lookType]).toEqual([String(PanelTabType.lookCompare), 0])
  const frame = container.children.find(node => node.getChildByName('closeBtn'))!
  new Finger().press(frame.getChildByName('closeBtn')!)
  expect([openLastPanel.mock.calls.length, reads('对比')]).toEqual([1, true])
  gameData.lookInfo.panelType = 0
  new Finger().press(frame.getChildByName('closeBtn')!)
  expect(reads('对比')).toBe(false)
})
