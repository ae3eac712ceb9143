import { beforeEach, describe, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { filled } from '../../net/wire'
import { MoneyView } from './MoneyView'
import { Money } from './pay'
import { ShopItemView } from './ShopItemView'

const GOODS = 77

let server: FakeServer
let tips: string[]
/** The requests to open the keypad. */
let asked: [name: string, data?: unknown][]

beforeEach(async () => {
  server = FakeServer.connect()
  await loadInterface()
  fillAllTables()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 20 })
  gameData.selfPlayerInfo.moneyInfo.list = [120, 40, 23456, 0, 0, 12345]
  tips = recordTips()
  asked = recordEvents(facade.dispatcher, 'common_showNumberPanel')
})

const add = <T extends MoneyView | ShopItemView>(view: T) => {
  facade.layerManager.topLayer.addChild(view)
  return view
}
const read = () =>
  readScreen(facade.layerManager.topLayer)
    .map(({ text }) => text)
    .filter(text => text !== '')

describe('the money bar', () => {
  test.each([
    [0, ['120', '40', '2.3万']],
    [1, ['120', '40', '1.2万']],
    [2, ['1.2万']],
    [3, ['120', '40']],
  ])('of type %i shows the right kinds of money', (type, expected) => {
    add(new MoneyView(type))
    expect(read()).toEqual(expected)
  })

  test('is updated with the money, and its button opens the pay panel', () => {
    const opened = recordEvents(facade.dispatcher, 'panel_open_payPanel')
    const before = countLiveObjects()
    const view = add(new MoneyView())
    const { moneyInfo } = gameData.selfPlayerInfo!
    moneyInfo.list = [12345678, 0, 7, 0, 0, 0]
    moneyInfo.tell(EventNames.playerInfo_moneyUpdate)
    expect(read()).toEqual(['12345678', '0', '7'])
    new Finger().press(view.find('plusBtn'))
    expect(opened).toHaveLength(1)
    view.dispose()
    runFrames(2)
    expect([countLiveObjects(), moneyInfo.getListenerCount()]).toEqual([before, 0])
  })
})

describe('the tile of an item in a shop', () => {
  const common = { id: GOODS, amount: 2, price: 50, payType: Money.anyDiamonds as number }
  const item = () => [...gameData.allTemplates.itemTemplateList.otherList.values()][0]!
  const sell = (limit: number, values: Partial<ShopLimitTemplateInfo> = {}) => {
    const Row = limit > 0 ? ShopLimitTemplateInfo : ShopTemplateInfo
    const limited = limit > 0 ? { limitBuyCount: limit } : {}
    return add(new ShopItemView(filled(Row, { ...common, itemTemplateInfo: item(), ...limited, ...values })))
  }
  /** The initial number and the limit in each request. */
  const getNumbers = () => asked.map(([, data]) => (data as unknown[]).slice(4, 6))

  test.each<[string, number, Partial<ShopLimitTemplateInfo>, unknown[][], string[]]>([
    ['suggests to buy one if there is no limit', 0, {}, [[1, 0]], []],
    ['suggests as many as the player can pay with both kinds of diamonds', 9, {}, [[3, 9]], []],
    ['suggests all that are left if the player can pay for more', 2, {}, [[2, 2]], []],
    ['does not sell an item that is sold out', 1, { limitBuyCount: 0 }, [], ['该物品已售罄']],
    ['does not sell an item that the player cannot pay for', 9, { price: 161 }, [], ['钻石不足']],
    ['does not sell an item that requires a higher level', 9, { needLevel: 21 }, [], ['达到21级可购买']],
  ])('%s', (_name, limit, values, numbers, said) => {
    new Finger().press(sell(limit, values))
    expect([getNumbers(), tips]).toEqual([numbers, said])
  })

  test('counts what is left, is sold out at the limit, and sells again on the next day', () => {
    const view = sell(2)
    const isSoldOut = () => view.find('sellOutIcon').visible
    new Finger().press(view)
    const [, , , , , , executor, confirm] = asked[0]![1] as unknown[]
    const buy = (confirm as (count: number) => void).bind(executor)
    buy(2)
    buy(2)
    expect(server.takeRequests()).toEqual([
      request(ProtocolCodes.SHOP_BUY, '0000004d 00000002'),
      request(ProtocolCodes.FRIEND_RECOMMEND_COUNT),
    ])
    server.send(ProtocolCodes.SHOP_INFOS, '00000001 0000004d 00000002')
    expect([read().includes('0'), isSoldOut()]).toEqual([true, true])
    new Finger().press(view)
    expect(tips).toEqual(['请稍候', '该物品已售罄'])
    server.send(ProtocolCodes.SHOP_INFOS, '00000001 0000004d 00000000')
    expect(isSoldOut()).toBe(false)
  })
})
