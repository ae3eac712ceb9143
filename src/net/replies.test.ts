import { expect, test, vi } from 'vitest'
import { FakeServer } from '../../tests/support/FakeServer'
import { recordTips } from '../../tests/support/recordTips'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { ProtocolCodes as codes } from '../data/ProtocolCodes'
import type { GameData } from '../game/GameData'
import type { ByteArray } from './ByteArray'

test.each<[keyof typeof codes, keyof GameData, string]>([
  ['ACTIVITY_INFO', 'activityInfo', 'initInfo'],
  ['ACTIVITY_AWARD', 'activityInfo', 'initAward'],
  ['ACTIVITY_TOTAL', 'activityInfo', 'initTotalActivity'],
  ['ACTIVITY_ICON_CONFIG', 'activityIconList', 'initActivityIcon'],
  ['TIMING_ICON_UPDATE', 'activityIconList', 'initTimingIcon'],
  ['VIP_INFO', 'statInfo', 'getVipAwardInfo'],
  ['RETURNGIFT_INFO', 'statInfo', 'getReturnGiftInfo'],
  ['LOOK_PLAYER', 'lookInfo', 'initData'],
  ['LOOK_PLAYER_FASHION', 'lookInfo', 'advanceFashionInitData'],
  ['LOOK_PLAYER_COMPARE', 'lookInfo', 'compareInitData'],
  ['DAILY_FIRST_RECHARGE_INFO', 'dailyFirstRechargeInfo', 'infoUpdate'],
  ['WAI_XING_CHONG_JIE_INFO', 'openInfo', 'updateWaiXingChongJieInfo'],
  ['MARRY_INFOUPDATE', 'marryOathInfo', 'marryInfoUpate'],
  ['OATH_INFO', 'marryOathInfo', 'oathInfoUpdate'],
  ['OATH_BROTHER_INFO', 'marryOathInfo', 'brotherInfoUpdate'],
  ['HOME_INFO', 'homeInfo', 'updateHomeInfo'],
  ['HOME_PERSON_INFO', 'homeInfo', 'updatePersonHomeInfo'],
  ['HOME_FRIEND_DELETE', 'homeInfo', 'friendDelete'],
  ['LUKCY_TREASURE_INFO', 'welfareInfo', 'setLuckyTreasureInfo'],
  ['LUKCY_TREASURE_PICK', 'welfareInfo', 'setLuckyTreasurePickInfo'],
])('the message %s is read by %s.%s', (name, reader, operation) => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const server = FakeServer.connect()
  const read: number[] = []
  Object.assign(gameData[reader]!, { [operation]: (input: ByteArray) => read.push(input.readShort()) })
  const looks: unknown[] = []
  facade.dispatcher.addEventListener(EventNames.look_InfoReturn, () => looks.push(reader), looks)
  server.send(codes[name], '0102')
  expect(read).toEqual([0x102])
  expect(looks).toEqual(reader === 'lookInfo' ? [reader] : [])
})

test('error replies show a tip, and the word filters get the words that the server blocks', () => {
  const server = FakeServer.connect()
  const tips = recordTips()
  const setFenghaoData = vi.fn()
  Object.assign(gameData, { wordFiltersInfo: { setFenghaoData } })
  server.send(codes.TASK_QUICKFINISH, '01')
  server.send(codes.LOOK_PLAYER_ERROR)
  server.send(codes.CHAT_FILT, '"坏话"')
  expect(tips).toEqual(['未加入家族,无法快速完成家族任务', '不能查看离线玩家!'])
  expect(setFenghaoData).toHaveBeenCalledWith('坏话')
})
