import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordEvents } from '../../../tests/support/recordEvents'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'

import { AdvanceItem } from './AdvanceItem'

const { style_Horse: HORSE, style_fashion_horse: HORSE_SKIN, style_fashion_cloth: CLOTHES } = CommonStaticType

let server: FakeServer
let horse: AdvanceItem

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  horse = new AdvanceItem()
  gameData.advanceItemList.list.set(HORSE, horse)
})

/** Logs in as a player who owns a mount's skin 5001, which he wears, and the clothes 6001 and 6002. */
const login = () =>
  server.send(
    codes.FASHION_INFO_LIST,
    '02 0015 01 0015 00001389 01 00001389 0002 0014 00 02 00001771 0001 00001772 0001',
  )

test('each request is sent with its code and fields', () => {
  const sender = facade.fashionMessageSender
  sender.sendActive(21, 5001)
  sender.sendUpStar(21, 5001)
  sender.sendMoveEquip(0, 12, 3, 21, 1)
  for (const type of [3, 9]) {
    sender.sendAdvanceUp(type, true)
    sender.sendUseQnWx(type, 2, 5)
  }
  sender.sendJihuo(4)
  sender.sendJihuoPet()
  sender.sendTuJianAward(2, 7)
  sender.sendSoulLevelUp(3)
  expect(server.takeRequests()).toEqual([
    request(codes.FASHION_ACTIVE, '00001389 0015'),
    request(codes.FASHION_UPSTAR, '00001389 0015'),
    request(codes.FASHION_MOVEEQUIP, '00000000 000c 03 15 01'),
    request(codes.ADVANCE_UPDATE, '03 01'),
    request(codes.ADVANCE_QN_WX, '03 02 0005'),
    request(codes.PET_ADVANCE, '01'),
    request(codes.PET_QN_WX, '02 0005'),
    request(codes.ADVANCE_JIHUO, '04'),
    request(codes.PET_INFO_UPDATE),
    request(codes.TU_JIAN_GET_AWARD, '00000007 02'),
    request(codes.ADVANCE_SOUL_UPDATE, '03'),
  ])
})

test('a request to wear an outfit writes its values to the console', () => {
  const log = vi.spyOn(console, 'log')
  facade.fashionMessageSender.sendMoveEquip(0, 12, 3, 21, 1)
  expect(log).toHaveBeenCalledWith(0, 12, 3, 21, 1, '||||')
})

test('the outfits listed at login fire no events, later changes do', () => {
  const { fashionInfo } = gameData
  const heard = recordEvents(fashionInfo, 'fashion_infoUpdate', 'fashion_hauxingUpdate')
  login()
  expect(heard).toEqual([])
  expect(fashionInfo.getFashionInfo(CLOTHES, 6002)).toMatchObject({ star: 1 })
  expect(fashionInfo.getFashion(HORSE_SKIN)!.huaxingList.get(5001)!.star).toBe(2)
  server.send(codes.FASHION_INFO, '0014 00001772 0003')
  expect(heard).toEqual([['fashion_infoUpdate', [CLOTHES, 6002]]])
  expect(fashionInfo.getFashionInfo(CLOTHES, 6002)!.star).toBe(3)
  fashionInfo.clearData()
  expect([fashionInfo.getFashionInfo(CLOTHES, 6002), fashionInfo.isFirstUpdate]).toEqual([undefined, true])
})

test('a companion wears either a skin or the shape of a stage', () => {
  login()
  const skin = gameData.fashionInfo.getFashion(HORSE_SKIN)!
  const shapes = (payload: string) => {
    server.send(codes.FASHION_MOVEEQUIP, payload)
    return [skin.currentHuaxing, horse.currentUseStar]
  }
  const heard = recordEvents(horse, 'advance_useStarUpdate')
  expect(skin.currentHuaxing).toBe(5001)
  expect(shapes('0003 0000000c')).toEqual([0, 12])
  expect(shapes('0015 00001389')).toEqual([5001, 0])
  expect(shapes('0015 00001389'), 'again').toEqual([5001, 0])
  expect(shapes('0014 00001771'), 'clothes').toEqual([5001, 0])
  expect(shapes('2711 00000005'), 'a card of the atlas').toEqual([5001, 0])
  expect(heard.map(([, star]) => star)).toEqual([12, 0, 0])
})

test('a new list of claimed rewards replaces the old one', () => {
  const { fashionInfo } = gameData
  const heard = recordEvents(fashionInfo, 'tuJian_awardUpdate')
  server.send(codes.TU_JIAN_GET_AWARD, '02 0005 000a 01 0003')
  expect([fashionInfo.tuJianAwardRecord, fashionInfo.huanZhuangAwardRecord]).toEqual([[5, 10], [3]])
  server.send(codes.TU_JIAN_GET_AWARD, '00 00')
  expect([fashionInfo.tuJianAwardRecord, fashionInfo.huanZhuangAwardRecord]).toEqual([[], []])
  expect(heard).toHaveLength(2)
})
