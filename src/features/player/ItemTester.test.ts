import { beforeEach, describe, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { recordAlerts } from '../../../tests/support/recordAlerts'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { TriggerInfo } from '../../data/TriggerInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { filled } from '../../net/wire'
import { ItemInfo } from './ItemInfo'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const rows = {
  pill: { categoryId: CategoryType.BOX, name: '仙丹', quality: 1, sellType: 3, sellPrice: 5 },
  sack: { categoryId: CategoryType.BOX, canBatchUse: true },
  scroll: { categoryId: CategoryType.BOX, canBatchUse: true, triggers: [new TriggerInfo()] },
  banner: { categoryId: CategoryType.BANGGONG },
  saddle: { categoryId: 211 },
  pearl: { categoryId: CategoryType.BOX, name: '宝珠', quality: 3, sellType: 3, sellPrice: 9 },
  stone: { categoryId: CategoryType.BOX, name: '顽石', quality: 3, sellType: 3 },
  keepsake: { categoryId: CategoryType.BOX, quality: 5 },
}
type Row = keyof typeof rows
const templateIds = Object.fromEntries(Object.keys(rows).map((name, i) => [name, i + 1])) as Record<
  Row,
  number
>

let tips: string[]
const run = vi.fn()
let questions: ReturnType<typeof recordAlerts>
let use: ReturnType<typeof vi.spyOn>
let sell: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  makeRoots()
  vi.clearAllMocks()
  tips = recordTips()
  Object.assign(facade.triggerManager, { handlerList: run })
  questions = recordAlerts()
  use = vi.spyOn(facade.selfDataMessageSender, 'sendUseItem').mockImplementation(() => {})
  sell = vi.spyOn(facade.selfDataMessageSender, 'sendSellItem').mockImplementation(() => {})
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  fillTable(
    gameData.allTemplates.itemTemplateList,
    Object.entries(rows).map(([name, row]) =>
      filled(ItemTemplateInfo, { templateId: templateIds[name as Row], ...row }),
    ),
  )
})

function hold(name: Row, count = 1) {
  const item = new ItemInfo()
  item.setTemplateId(templateIds[name])
  Object.assign(item, { id: 77, bagType: 1, count })
  gameData.itemInfoList.addItem(item)
  return item
}

describe('using an item', () => {
  test.each([
    ['pill', 10, 'is used at once'],
    ['sack', 1, 'is used at once'],
    ['sack', 10, 'opens the number panel'],
    ['scroll', 10, 'runs its triggers'],
    ['banner', 1, 'needs a club'],
  ] as const)('a %s from a stack of %i %s', (name, count, expected) => {
    const panel = recordEvents(facade.dispatcher, 'common_showNumberPanel')
    facade.itemTester.useItem(hold(name, count))
    expect({
      'is used at once': use.mock.calls.length,
      'opens the number panel': panel.length,
      'runs its triggers': run.mock.calls.length,
      'needs a club': tips.length,
    }).toEqual({
      'is used at once': 0,
      'opens the number panel': 0,
      'runs its triggers': 0,
      'needs a club': 0,
      [expected]: 1,
    })
  })

  test('as many items are used as the player has chosen, unless the item is gone', () => {
    const panel = recordEvents(facade.dispatcher, 'common_showNumberPanel')
    facade.itemTester.useItem(hold('sack', 10))
    const data = panel[0]![1] as unknown[]
    expect(data.slice(0, 6)).toMatchObject([2, { templateId: templateIds.sack }, 0, 0, 10, 10])
    const choose = data[7] as (count: number) => void
    choose(4)
    expect(use.mock.calls).toEqual([[77, 1, 4]])
    gameData.itemInfoList.removeItem(77)
    choose(4)
    expect(use, 'an item that is gone is not used').toHaveBeenCalledTimes(1)
  })

  test('useAdvanceEquip puts on appearance equipment and ignores all other items', () => {
    facade.itemTester.useAdvanceEquip(null)
    facade.itemTester.useAdvanceEquip(hold('pill'))
    facade.itemTester.useAdvanceEquip(hold('saddle'))
    expect(use.mock.calls).toEqual([[77, 1, 1]])
  })
})

describe('selling an item', () => {
  /** Answers the question with yes. */
  const confirm = () => questions[0]![5]!()

  test('a stack of common items is sold as a whole, without a question', () => {
    facade.itemTester.sellItem(hold('pill', 30))
    expect([sell.mock.calls, questions.length]).toEqual([[[77, 1, 30]], 0])
  })

  test('an item without a sell type cannot be sold', () => {
    facade.itemTester.sellItem(hold('keepsake'))
    expect([tips, sell.mock.calls]).toEqual([['该物品不可丢弃'], []])
  })

  test.each([
    ['pearl', '是否确定出售稀有道具[0x9B0DB4]宝珠 x3[-]'],
    ['stone', '是否确定丢弃稀有道具[0x9B0DB4]顽石 x3[-]'],
  ] as const)(
    'a stack of a rare %s is sold only after the player has read how many and confirmed',
    (name, text) => {
      const item = hold(name, 3)
      facade.itemTester.sellItem(item)
      expect(questions[0]!.slice(0, 2)).toEqual([2, text])
      expect(sell).not.toHaveBeenCalled()
      item.count++
      confirm()
      expect(sell.mock.calls).toEqual([[77, 1, 3]])
    },
  )

  test.each([
    ['is gone', () => gameData.itemInfoList.removeItem(77)],
    ['has become another item', (item: ItemInfo) => item.setTemplateId(templateIds.keepsake)],
    [
      'is gone and another item has its id',
      () => {
        gameData.itemInfoList.removeItem(77)
        hold('keepsake')
      },
    ],
  ])('nothing is sold if the item %s when the player confirms', (_name, change) => {
    const item = hold('pearl')
    facade.itemTester.sellItem(item)
    change(item)
    confirm()
    expect(sell).not.toHaveBeenCalled()
  })
})
