import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import type { HomeInfo } from './HomeInfo'
import { GardenAction } from './homeMessages'

let server: FakeServer
let tips: string[]

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  tips = recordTips()
})

test('the argument of a garden action is always sent as eight bytes', () => {
  facade.homeMessageSender.sendPlant(GardenAction.advance, 1)
  facade.homeMessageSender.sendLiandan(300, 2)
  expect(server.takeRequests()).toEqual([
    request(codes.HOME_SEED, '06 0000000000000001'),
    request(codes.HOME_LIANDAN, '0000012c 0002'),
  ])
})

test('stealing from a friend’s garden shows how often the player can still steal today', () => {
  gameData.homeInfo = { stealCount: 1, clearData() {} } as Partial<HomeInfo> as HomeInfo
  for (const kind of ['01', '02', '03']) server.send(codes.HOME_TIP_FLAG, kind)
  expect(tips).toEqual(['他快破产了，放过他吧！', '采摘成功！今日可采摘49次'])
})

test('successful alchemy updates the rewards, and failed alchemy only shows a tip', () => {
  const read: number[] = []
  const updateLianDanReward = (input: ByteArray) => void read.push(input.readByte())
  gameData.homeInfo = { updateLianDanReward } as Partial<HomeInfo> as HomeInfo
  server.send(codes.HOME_LIANDAN_REWARD, '00 05')
  server.send(codes.HOME_LIANDAN_REWARD, '01')
  expect([read, tips]).toEqual([[5], ['炼丹失败']])
})
