import { beforeEach, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { fillTable } from '../../../tests/support/fillTable'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { Node } from '../../engine/Node'
import { filled } from '../../net/wire'
import { QVNode } from '../widgets/QVNode'
import type { Item, ItemLook } from './ItemGrid'
import { showItem, showItems } from './showItem'

const [STONE, SWORD] = [1, 2]

let panel: QVNode

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  fillTable(gameData.allTemplates.itemTemplateList, [
    filled(ItemTemplateInfo, { templateId: STONE, categoryId: 1101, iconPath: 1101 }),
    filled(EquipTemplateInfo, { templateId: SWORD, categoryId: 1, iconPath: 1 }),
  ])
  panel = new QVNode()
  for (const name of ['cell1', 'cell2', 'cell3', 'row']) {
    const place = new Node()
    place.name = name
    panel.addChild(place)
  }
})

const read = () =>
  readScreen(panel)
    .map(({ text }) => text)
    .filter(text => text !== '')

test.each<[string, Item, ItemLook, string[]]>([
  ['no count for an item id', STONE, {}, []],
  ['the count of a reward', [STONE, 20000], {}, ['2万']],
  ['no count for a reward with count 0', [STONE, 0], {}, []],
  ['the owned and the needed count', STONE, { need: 5 }, ['0/5']],
  ['another owned count if one is given', STONE, { need: 5, have: 7 }, ['7/5']],
  ['nothing for an unknown item id', [99, 3], { count: 3 }, []],
])('a cell shows %s', (_name, item, look, expected) => {
  showItem(panel, 'cell1', item, look)
  expect(read()).toEqual(expected)
  showItem(panel, 'cell1', null)
  expect(read()).toEqual([])
})

test('the count in a cell is red only if the player has too few items', () => {
  const cell = showItem(panel, 'cell1', STONE, { need: 5 })
  const color = () => cell.children.find(child => 'text' in child)!.color
  expect(color()).toBe(ColorType.red)
  cell.show(STONE, { need: 5, have: 5 })
  expect(color()).toBe(ColorType.white)
})

test('a reward of equipment has the strengthening level and quality of its row', () => {
  const cell = showItem(panel, 'cell1', [SWORD, 1, 7, 3], { showsLevel: true })
  expect(cell.getItemInfo()).toMatchObject({ templateId: SWORD, count: 1, qhLevel: 7, quality: 3 })
  showItem(panel, 'cell1', [SWORD, 2])
  expect([cell.getItemInfo(), read()]).toEqual([null, ['2']])
})

test('an error names the missing place of the layout', () => {
  expect(() => showItems(panel, 'award', [[STONE, 1]])).toThrow('"award1" is missing')
})

test('a list of items fills the places of the layout, and hides those without an item', () => {
  const before = countLiveObjects()
  showItems(panel, 'cell', [
    [STONE, 1],
    [STONE, 2],
    [STONE, 3],
    [STONE, 4],
  ])
  expect(read()).toEqual(['1', '2', '3'])
  showItems(panel, 'cell', [[STONE, 5]])
  expect(read()).toEqual(['5'])
  expect([1, 2, 3].map(place => panel.getChildByName(`cell${place}`)!.visible)).toEqual([true, false, false])
  showItems(panel, 'cell', null)
  showItems(
    panel,
    'row',
    [
      [STONE, 6],
      [STONE, 7],
    ],
    { spacing: 91, max: 4 },
  )
  const row = panel.getChildByName('row')!
  expect([read(), row.children.map(({ x }) => x)]).toEqual([
    ['6', '7'],
    [0, 91],
  ])
  panel.dispose()
  expect(countLiveObjects()).toMatchObject({ nodes: before.nodes - 1, touchListeners: before.touchListeners })
})
