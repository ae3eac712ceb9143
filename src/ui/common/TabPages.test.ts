import { beforeEach, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import { Node } from '../../engine/Node'
import { PlayerInfoTester } from '../../features/hud/PlayerInfoTester'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { TabController } from '../layers/TabController'
import { TabModule } from '../layers/TabModule'
import { QVListView } from '../widgets/QVListView'
import { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { ScrollDir } from '../widgets/ScrollDir'
import { showDot } from './showDot'
import { TabPages } from './TabPages'

const { club, vip } = { club: PanelTabType.sheJiao_club, vip: PanelTabType.vip }
const ICON = 'icon/ui_leagueIcon1.png'

/** The titles of all pages that were created. */
let made: string[]

class Window extends QVPanel {
  readonly pages: TabPages

  constructor(place: number, column: Node = new Node()) {
    super()
    column.name = 'tabLayer'
    this.addChild(column)
    const make = (title: string) => () => {
      made.push(title)
      const page = new QVNode()
      page.name = title
      return page
    }
    this.pages = new TabPages(this, [
      { tab: 11, title: '信息', icon: ICON, make: make('信息') },
      { tab: 12, title: '隐藏', icon: ICON, hasButton: false, make: make('隐藏') },
      { tab: 13, title: '心法', icon: ICON, reminders: ['clubXinfaNum'], make: make('心法') },
      { tab: 14, title: '伏魔', icon: ICON, level: 40, make: make('伏魔') },
    ])
    this.pages.open(place)
  }
}

class Controller extends TabController {
  protected readonly tabs = { [club]: (page: number) => new Window(page) }
}

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 30 })
  facade.playerInfoTester = new PlayerInfoTester()
  facade.layerManager.setupUIPanel()
  facade.moduleManager.setMaker(ModuleIds.club, () => new TabModule(new Controller()))
  made = []
})

const screen = () => readScreen(facade.layerManager.fixPanelContainer)
const reads = (text: string) => screen().some(seen => seen.text.includes(text))
const press = (title: string) => {
  const { x, y } = screen().find(({ text }) => text === title)!
  new Finger().tap(x, y)
}
const findPage = () =>
  screen()
    .map(({ name }) => name)
    .filter(name => made.includes(name))
const openClub = (page?: number) =>
  facade.layerManager.uiPanelContainer!.initTabs(PanelTabType.sheJiaoGroup, club, page)

test('a panel opens at the requested page, and creates each page once', () => {
  openClub(3)
  expect([made, findPage()]).toEqual([['心法'], ['心法']])
  press('信息')
  press('心法')
  press('伏魔')
  expect([made, findPage(), reads('40级')]).toEqual([['心法', '信息'], ['心法'], true])
  facade.dispatcher.tell(EventNames.common_changeTabIndex, 1)
  expect(findPage()).toEqual(['隐藏'])
  openClub(1)
  expect(findPage()).toEqual(['隐藏'])
})

test('a closed panel leaks no objects, and is created again the next time', () => {
  facade.layerManager.uiPanelContainer!.initTabs([vip])
  runFrames(2)
  const before = countLiveObjects()
  for (const page of [0, 9]) {
    openClub(page)
    facade.layerManager.uiPanelContainer!.initTabs([vip])
    runFrames(2)
  }
  expect(made).toEqual(['信息'])
  expect({ ...countLiveObjects(), pictures: 0 }).toEqual({ ...before, pictures: 0 })
})

test('the red dot of a page only changes with its own reminder', () => {
  const count = (value: number) => {
    facade.playerInfoTester!.clubXinfaNum = value
    facade.dispatcher.tell(EventNames.common_popData, ReminderType.clubXinfaNum)
  }
  openClub()
  const before = screen().length
  count(2)
  expect(screen().length).toBe(before + 1)
  facade.playerInfoTester!.clubXinfaNum = 0
  facade.dispatcher.tell(EventNames.common_popData, ReminderType.clubTreeNum)
  expect(screen().length).toBe(before + 1)
  count(0)
  expect(screen().length).toBe(before)
})

test('a button has a red dot while one of its reminders is above 0', () => {
  const panel = new QVNode()
  const button = panel.addOwn(new QVNode())
  button.name = 'treeBtn'
  showDot(panel, 'treeBtn', 'clubTreeNum', 'clubXinfaNum')
  const count = (reminder: Reminder, value: number) => {
    facade.playerInfoTester![reminder] = value
    facade.dispatcher.tell(EventNames.common_popData, ReminderType[reminder])
    return button.children.length
  }
  expect([count('clubTreeNum', 1), count('clubXinfaNum', 1), count('clubTreeNum', 0)]).toEqual([1, 1, 1])
  expect(count('clubXinfaNum', 0)).toBe(0)
})

test('the buttons of the pages can be in a scrolling list', () => {
  const list = new QVListView()
  list.initUI({ width: 185, height: 200 }, ScrollDir.vertical)
  const window = new Window(4, list)
  expect([made, window.pages.getCurrentTab(), list.getItems().length]).toEqual([['伏魔'], 14, 3])
})
