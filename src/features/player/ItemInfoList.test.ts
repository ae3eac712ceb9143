import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { engine } from '../../engine/engine'
import { filled } from '../../net/wire'
import { ItemInfo } from './ItemInfo'
import type { ItemInfoList } from './ItemInfoList'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const [ITEMS, EQUIPMENT, MATERIALS, WORN] = [1, 2, 3, 4] as const
const POTION = 200
const RING = 300
const BETTER_RING = 301
const SWORD = 302
const UNKNOWN = 999

let bag: ItemInfoList

beforeEach(() => {
  makeRoots()
  const ring = { categoryId: CategoryType.RING, quality: 2 }
  fillTable(gameData.allTemplates.itemTemplateList, [
    filled(ItemTemplateInfo, {
      templateId: POTION,
      categoryId: CategoryType.BOX,
      needLevel: 10,
      needCareer: 1,
    }),
    filled(EquipTemplateInfo, { templateId: RING, ...ring }),
    filled(EquipTemplateInfo, { templateId: BETTER_RING, ...ring, quality: 3 }),
    filled(EquipTemplateInfo, { templateId: SWORD, categoryId: CategoryType.WEAPON }),
  ])
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.baggageMaxCount = 4
  bag = gameData.itemInfoList
})

function makeItem(id: number, templateId: number, bagType: number, more: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  return Object.assign(item, { id, bagType, count: 1 }, more)
}

function play(ticks: number) {
  for (let i = 0; i < ticks; i++) engine.step()
}

const ids = (bagType: number) => bag.bagTypeList[bagType]!.map(item => item.id)

describe('change events', () => {
  test('are dispatched once, five ticks after the last of several changes', () => {
    const heard = recordEvents(bag, 'common_itemListUpdate', 'common_itemCountUpdate')
    for (let id = 1; id <= 3; id++) {
      bag.addItem(makeItem(id, POTION, ITEMS))
      bag.sortAndDispatch()
      bag.countChangeDispatch()
      play(1)
    }
    play(3)
    expect(heard).toEqual([])
    play(10)
    expect(heard).toEqual([['common_itemListUpdate'], ['common_itemCountUpdate']])
  })

  test('are dispatched after the bags were sorted; worn pieces stay in their order', () => {
    const seen: number[][] = []
    const look = () => seen.push(ids(EQUIPMENT), ids(WORN))
    bag.addEventListener(EventNames.common_itemListUpdate, look, null)
    for (const [i, template] of [RING, SWORD].entries()) {
      bag.addItem(makeItem(2 * i + 1, template, EQUIPMENT))
      bag.addItem(makeItem(2 * i + 2, template, WORN))
    }
    bag.sortAndDispatch()
    play(40)
    expect(seen).toEqual([
      [3, 1],
      [2, 4],
    ])
  })
})

test('a bag is sorted by category, item and strength, with larger stacks first and unknown items last', () => {
  const items = [
    makeItem(1, UNKNOWN, EQUIPMENT),
    makeItem(2, BETTER_RING, EQUIPMENT),
    makeItem(3, RING, EQUIPMENT, { qhLevel: 5 }),
    makeItem(4, RING, EQUIPMENT, { count: 5 }),
    makeItem(5, RING, EQUIPMENT, { count: 20 }),
    makeItem(6, RING, EQUIPMENT, { quality: 1 }),
    makeItem(7, SWORD, EQUIPMENT),
  ]
  for (const item of items) bag.addItem(item)
  bag.sortBagByType(EQUIPMENT)
  expect(ids(EQUIPMENT)).toEqual([7, 5, 4, 3, 6, 2, 1])
})

describe('the bags', () => {
  test('a piece that is put on leaves the bag and is found among the worn pieces', () => {
    const ring = makeItem(1, RING, EQUIPMENT)
    bag.addItem(makeItem(9, UNKNOWN, WORN))
    bag.addItem(ring)
    ring.bagType = WORN
    bag.moveItem(ring)
    expect([ids(EQUIPMENT), ids(WORN), bag.getBodyEquipByType(CategoryType.RING)]).toEqual([[], [9, 1], ring])
    bag.removeItem(1)
    expect([ids(WORN), bag.itemCount]).toEqual([[9], 1])
  })

  test('a piece that is taken off is sorted into the bag', () => {
    const sword = makeItem(1, SWORD, WORN)
    for (const item of [sword, makeItem(2, RING, EQUIPMENT)]) bag.addItem(item)
    play(40)
    sword.bagType = EQUIPMENT
    bag.moveItem(sword)
    bag.sortAndDispatch()
    play(5)
    expect(ids(EQUIPMENT)).toEqual([1, 2])
  })

  test('a removed item leaves nothing behind, and its id can be used again', () => {
    const heard = recordEvents(bag, 'common_itemInfoDelete')
    bag.addItem(makeItem(1, POTION, ITEMS))
    bag.removeItem(1)
    bag.removeItem(1)
    expect(heard).toEqual([['common_itemInfoDelete', [ITEMS, 1]]])
    expect([bag.list.size, bag.itemCount, bag.getItemById(1)]).toEqual([0, 0, undefined])
    bag.addItem(makeItem(1, RING, EQUIPMENT))
    expect([bag.itemCount, ids(ITEMS), ids(EQUIPMENT)]).toEqual([1, [], [1]])
  })

  test('an item with an unknown bag type is refused', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    bag.addItem(makeItem(1, POTION, 9))
    expect([bag.itemCount, bag.list.size]).toEqual([0, 0])
    expect(error).toHaveBeenCalledWith('Error: #itemInfo.bagType:9, id:1数据为空')
  })

  test('getHasPos needs free slots in all three bags, and unknown items occupy slots, too', () => {
    bag.addItem(makeItem(1, UNKNOWN, MATERIALS))
    bag.addItem(makeItem(2, RING, WORN))
    expect([bag.getHasPos(3), bag.getHasPos(4)]).toEqual([true, false])
  })
})

test('the count of an item includes all bags', () => {
  bag.addItem(makeItem(1, POTION, ITEMS, { count: 3 }))
  bag.addItem(makeItem(2, POTION, MATERIALS, { count: 4 }))
  bag.addItem(makeItem(3, UNKNOWN, ITEMS, { count: 9 }))
  bag.addItem(makeItem(4, RING, WORN))
  expect([POTION, RING, UNKNOWN, SWORD].map(id => bag.getCountByTempId(id))).toEqual([7, 1, 9, 0])
  expect(bag.getCountByCategoryId(CategoryType.BOX)).toBe(7)
  expect(bag.getItemInfoByTempId(POTION)?.id).toBe(1)
})

test('the result of strengthening a piece is dispatched', () => {
  const heard = recordEvents(bag, 'weapon_strengthResult')
  bag.strengthResult(bytes('01 0000000000000005'))
  expect(heard).toEqual([['weapon_strengthResult', [true, 5]]])
})

test('a logout empties all bags and cancels events that are due', () => {
  const heard = recordEvents(bag, 'common_itemListUpdate', 'common_itemCountUpdate')
  bag.addItem(makeItem(1, POTION, ITEMS))
  bag.sortAndDispatch()
  bag.clearData()
  play(40)
  expect([heard, bag.list.size, ids(ITEMS), bag.itemCount]).toEqual([[], 0, [], 0])
})

describe('an item', () => {
  test.each([
    ['for the other career cannot be used, whatever the level', { career: 2, level: 1 }, 0, '性别不符'],
    ['for a higher level cannot be used', { career: 1, level: 9 }, 0, '10级才能使用'],
    ['that has expired cannot be used', { career: 1, level: 10 }, 1000, ''],
    ['that never expires can be used', { career: 1, level: 10 }, 0, null],
  ])('%s', (_title, player, vaildDate, tip) => {
    const show = vi.fn()
    vi.spyOn(facade.tipsManager.quickTip, 'show').mockImplementation(show)
    gameData.serverTime.syncTime(2)
    Object.assign(gameData.selfPlayerInfo!, player)
    const item = makeItem(1, POTION, ITEMS, { vaildDate })
    expect(item.getCanUse(true)).toBe(tip === null)
    expect(show.mock.calls).toEqual(tip ? [[tip]] : [])
  })

  test('that turns into a better one of its category dispatches an event only while it is worn', () => {
    const heard = recordEvents(facade.dispatcher, 'common_equipQualityUp')
    makeItem(1, RING, EQUIPMENT).setTemplateId(BETTER_RING)
    makeItem(2, BETTER_RING, WORN).setTemplateId(RING)
    makeItem(3, SWORD, WORN).setTemplateId(BETTER_RING)
    expect(heard).toEqual([])
    makeItem(4, RING, WORN).setTemplateId(BETTER_RING)
    expect(heard).toHaveLength(1)
  })
})
