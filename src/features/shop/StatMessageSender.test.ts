import { beforeEach, expect, test } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'

let server: FakeServer

beforeEach(() => {
  server = FakeServer.connect()
})

test('a tip confirms a purchase only when the server has made it', () => {
  const tips = recordTips()
  facade.statMessageSender.sendShopBuy(7, 3)
  facade.statMessageSender.sendOnlineAwardGet()
  expect(server.takeRequests()).toEqual([
    request(codes.SHOP_BUY, '00000007 00000003'),
    request(codes.ONLINE_AWARD_GET),
  ])
  server.send(codes.SHOP_BUY, '00')
  expect(tips).toEqual([])
  server.send(codes.SHOP_BUY, '01 00000007 00000003')
  expect(tips).toEqual(['购买成功！'])
})

test('purchase counts of new items are announced together, changed ones one by one', () => {
  const { statInfo } = gameData
  const lists = recordEvents(statInfo, 'stat_shopList_update')
  server.send(codes.SHOP_INFOS, '00000002 00000007 00000001 00000008 00000002')
  const items = [7, 8].map(id => recordEvents(statInfo.getShopItem(id)!, 'stat_shopItem_update'))
  server.send(codes.SHOP_INFOS, '00000003 00000007 00000001 00000008 00000003 00000009 00000000')
  server.send(codes.SHOP_INFOS, '00000000')
  expect(items.map(heard => heard.length)).toEqual([0, 1])
  expect(lists).toEqual([
    ['stat_shopList_update', [7, 8]],
    ['stat_shopList_update', [9]],
  ])
})

test('the online reward is read with its time and items', () => {
  server.send(codes.ONLINE_AWARD_INFO, '00000064 01 00000005 00000002 03 04')
  expect(gameData.statInfo).toMatchObject({ onlineAward_time: 100, onlineAward_items: [[5, 2, 3, 4]] })
})
