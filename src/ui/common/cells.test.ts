import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { fillTable } from '../../../tests/support/fillTable'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { engine } from '../../engine/engine'
import { Label } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import { ItemInfo } from '../../features/player/ItemInfo'
import { filled } from '../../net/wire'
import { ItemGrid } from './ItemGrid'
import { SkillGrid } from './SkillGrid'

const POTION = 1
const SHOES = 2
const SPIRIT = 3
const OUTSIDE = 4

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  const rows = [
    { templateId: POTION, categoryId: 1101, name: '仙丹', iconPath: 1101 },
    { templateId: SPIRIT, categoryId: 250, name: '阵旗', iconPath: 250 },
    { templateId: OUTSIDE, categoryId: 300, name: '石', iconPath: 300 },
  ]
  fillTable(gameData.allTemplates.itemTemplateList, [
    ...rows.map(row => filled(ItemTemplateInfo, row)),
    filled(EquipTemplateInfo, { templateId: SHOES, categoryId: 8, name: '云履', iconPath: 8 }),
  ])
})

function hold(templateId: number, values: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { count: 1 }, values)
}

/** The pictures and texts in a cell, without its icon and backgrounds. */
function marks(node: Node): string[] {
  return node.children.flatMap(child => {
    const frame = child instanceof Sprite ? (child.getSpriteFrame()?.name ?? '') : ''
    const text = child instanceof Label ? child.text : ''
    return [frame, text, ...marks(child)].filter(mark => mark && !/Board|Bg/.test(mark))
  })
}
const digits = (type: number, text: string) => Array.from(text, digit => `number/number${type}_${digit}.png`)

describe('the cell of an item', () => {
  test.each<[string, number, Partial<ItemInfo>, string[]]>([
    ['a stack', POTION, { count: 12 }, ['12']],
    ['an empty stack', POTION, { count: 0 }, ['0']],
    ['strengthened equipment', SHOES, { qhLevel: 12 }, ['1', 'flag/ui_plusIcon3.png', ...digits(3, '12')]],
    ['plain equipment', SHOES, {}, ['1']],
    [
      'appearance equipment',
      SPIRIT,
      { quality: 7, qhLevel: 2 },
      ['1', 'flag/ui_advanceEquipFlag.png', ...digits(7, '1'), ...digits(1, '2')],
    ],
    ['an item of the category after appearance equipment', OUTSIDE, { quality: 7 }, ['1']],
  ])('has the right numbers and flags for %s', (_name, id, values, expected) => {
    const grid = new ItemGrid()
    grid.setIsShowQHLevel(true)
    grid.setItemInfo(hold(id, values))
    expect(marks(grid).toSorted()).toEqual(expected.toSorted())
    grid.setItemInfo(null)
    expect(marks(grid)).toEqual([])
  })

  test('is updated with its item until it shows another one', () => {
    const [one, other] = [hold(POTION, { count: 5 }), hold(SHOES)]
    const grid = new ItemGrid()
    grid.setItemInfo(one)
    one.count = 4
    one.updateInfo()
    expect(marks(grid)).toEqual(['4'])
    grid.setItemInfo(other)
    one.updateInfo()
    expect(marks(grid)).toEqual(['1'])
  })

  test('shows owned and needed count, in red if there are too few', () => {
    const grid = new ItemGrid()
    for (const [count, color] of [
      [4, ColorType.red],
      [5, ColorType.white],
    ] as const) {
      grid.setNeedCount(count, 5)
      const label = grid.children.find(node => node instanceof Label)!
      expect([(label as Label).text, label.color]).toEqual([`${count}/5`, color])
    }
  })

  test('loads the picture for the grade of its item, and releases it for the next', () => {
    const load = vi.spyOn(facade.resourceManager, 'loadImageTo')
    const giveBack = vi.spyOn(facade.resourceManager, 'removeImageQuote')
    const grid = new ItemGrid()
    grid.setItemInfo(hold(SPIRIT, { quality: 7, qhLevel: 2 }))
    grid.setItemInfo(hold(POTION))
    grid.dispose()
    const paths = ['res/imgs/goods/2502/icon.jpg', 'res/imgs/goods/1101/icon.jpg']
    expect(load.mock.calls.map(([, path]) => path)).toEqual(paths)
    expect(giveBack.mock.calls.map(([path]) => path)).toEqual(paths)
  })
})

describe('a finger on a cell', () => {
  const tips = () =>
    readScreen(facade.layerManager.topLayer)
      .map(({ text }) => text)
      .filter(text => text === '仙丹')
  let grid: ItemGrid

  beforeEach(() => {
    grid = new ItemGrid()
    grid.setPosition(100, 100)
    facade.layerManager.panelLayer.addChild(grid)
    grid.setItemInfo(hold(POTION))
    // The icon is not loaded yet, so this picture gives the cell a size that can be touched.
    grid.getTouchObj().setFrame('board/ui_alphaBoard.png')
  })

  test('opens the tooltip, which closes when the finger is lifted or moves away', () => {
    const finger = new Finger().down(141, 141)
    expect(tips()).toEqual(['仙丹'])
    finger.move([156, 126])
    expect(tips()).toEqual(['仙丹'])
    finger.move([157, 141], [141, 141])
    expect(tips()).toEqual([])
    finger.up(141, 141)
    new Finger().down(141, 141).up(141, 141)
    expect(tips()).toEqual([])
  })

  test('opens no tooltip if that is switched off, and closes it with the cell', () => {
    grid.setMouseEnabled(false)
    const finger = new Finger().down(141, 141)
    expect(tips()).toEqual([])
    finger.up(141, 141)
    grid.setMouseEnabled(true)
    new Finger().down(141, 141)
    expect(tips()).toEqual(['仙丹'])
    grid.dispose()
    expect(tips()).toEqual([])
  })
})

test('the cell of a skill that is not learned is grey and says "not activated"', () => {
  fillTable(gameData.allTemplates.skillTemplateList, [
    filled(SkillTemplateInfo, { templateId: 9, iconPath: '9' }),
  ])
  const grid = new SkillGrid()
  grid.setSkillTemplateInfo(gameData.allTemplates.skillTemplateList.getSkill(9))
  const isGrey = () => {
    for (let i = 0; i < 3; i++) engine.step()
    return grid.getTouchObj().view.program !== 0
  }
  grid.setLevel(0)
  expect([marks(grid), isGrey()]).toEqual([['未激活'], true])
  grid.setLevel(3)
  expect([marks(grid), isGrey()]).toEqual([['Lv.3'], false])
  grid.setIsShowCount(false)
  expect(marks(grid)).toEqual([])
})

test('two hundred disposed cells leak no objects or listeners', () => {
  const items = [POTION, SHOES, SPIRIT].map(id => hold(id, { qhLevel: 3, quality: 8 }))
  const show = (i: number) => {
    const grid = new ItemGrid(true)
    grid.setIsShowQHLevel(true)
    grid.setItemInfo(items[i % 3]!)
    grid.setEquipFlagType(1)
    grid.setGray(true)
    grid.dispose()
    engine.step()
  }
  show(0)
  const before = countLiveObjects()
  for (let i = 0; i < 200; i++) show(i)
  expect([countLiveObjects(), items.map(item => item.getListenerCount())]).toEqual([before, [0, 0, 0]])
})
