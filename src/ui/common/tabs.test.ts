import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { QVListView } from '../widgets/QVListView'
import { ScrollDir } from '../widgets/ScrollDir'
import { ListTabGroup } from './ListTabGroup'
import { TabGroup, type TabRow } from './TabGroup'
import { TabSheetButton } from './TabSheetButton'

const ICON = 'icon/ui_waixingIcon1.png'
const rows: TabRow[] = [
  [11, '坐骑', ICON, true],
  [12, '仙宠', ICON, false],
  [13, '飞羽', ICON, true, 30],
  [14, '法宝', ICON],
]
const choose = vi.fn()

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  choose.mockClear()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 29 })
})

const read = (node: Node) =>
  readScreen(node)
    .map(({ text }) => text)
    .filter(text => text !== '')
const press = (title: string) => {
  const { x, y } = readScreen(facade.layerManager.panelLayer).find(({ text }) => text === title)!
  new Finger().tap(x, y)
}

describe('a column of tabs', () => {
  let group: TabGroup

  beforeEach(() => {
    group = new TabGroup(1, rows, choose, choose)
    group.setPosition(100, 600)
    facade.layerManager.panelLayer.addChild(group)
  })

  test('has no gaps for hidden tabs, and shows the required level of locked ones', () => {
    expect(read(group)).toEqual(['坐骑', '飞羽', '30级开启'])
    expect(group.children.map(({ y }) => y)).toEqual([-75, -150])
  })

  test('calls back when a tab is selected by touch or by the panel', () => {
    press('坐骑')
    press('坐骑')
    press('飞羽')
    expect(choose.mock.calls).toEqual([[11]])
    group.setTabIndex(2)
    expect([group.getCurrentTab(), group.getCurrentIndex()]).toEqual([13, 2])
    gameData.selfPlayerInfo!.level = 30
    group.refreshView()
    press('坐骑')
    press('飞羽')
    expect(choose.mock.calls).toEqual([[11], [13], [11], [13]])
  })
})

test('dragging a tab in a list scrolls the list without selecting the tab', () => {
  const list = new QVListView()
  list.initUI({ width: 200, height: 100 }, ScrollDir.vertical)
  facade.layerManager.panelLayer.addChild(list)
  const group = new ListTabGroup(1, rows, choose, list, choose)
  engine.step()
  expect(read(list)).toEqual(['坐骑', '飞羽', '30级开启', '法宝'])
  const top = list.getContentSp().y
  new Finger().down(60, 70).move([60, 100]).up(60, 100)
  expect([list.getContentSp().y - top, choose.mock.calls]).toEqual([30, []])
  group.setTabIndex(1)
  expect(choose).toHaveBeenLastCalledWith(13)
})

test('the flag of a tab button counts down to midnight, and leaks no objects', () => {
  vi.spyOn(gameData.serverTime, 'getZeroPassTime').mockReturnValue(86370)
  const open = () => {
    const button = new TabSheetButton()
    button.setLabel('限购')
    button.setShowPop(true)
    button.setFlagImg()
    const texts = read(button)
    button.dispose()
    engine.step()
    return texts
  }
  expect(open()).toEqual(['限购', '00:00:30'])
  const before = countLiveObjects()
  open()
  expect(countLiveObjects()).toEqual(before)
})
