import { beforeEach, expect, test } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { recordTips } from '../../../tests/support/recordTips'
import { ModuleBase } from '../../core/ModuleBase'
import { facade } from '../../core/roots'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { MarryOathMessageSender } from './MarryOathMessageSender'

let server: FakeServer
let tips: string[]

beforeEach(() => {
  server = FakeServer.connect()
  tips = recordTips()
})

test.each([
  ['MARRY_REQUEST', '11', ['操作中,请稍后']],
  ['MARRY_REQUEST', '0a', []],
  ['OATH_REQUEST', '0c', ['结义的其他两位成员不能为同一个人']],
  ['OATH_REQUEST', '0d', []],
  ['OATH_TIPS', '07', ['结义成功']],
  ['OATH_DEVOICE', '01', ['铜币不足，解义失败']],
  ['MARRY_DIVORCE', '01', ['铜币不足，解缘失败']],
  ['MARRY_DIVORCE', '00', []],
] as const)('%s with the result %s shows the tips %j', (code, result, expected) => {
  server.send(codes[code], result)
  expect(tips).toEqual(expected)
})

test('a marriage proposal and an oath request open panels in which the player can answer', () => {
  const opened: unknown[] = []
  class MarryOath extends ModuleBase {
    override setup(data: unknown) {
      opened.push(data)
    }
    override reenter(data: unknown) {
      opened.push(data)
    }
  }
  facade.moduleManager.setMaker(ModuleIds.marryOath, () => new MarryOath())
  server.send(codes.MARRY_REPLEY, `0000000000000007 03 "霞" 01`)
  server.send(codes.OATH_REPLAY, `0000000000000007 "甲" 01 0000000000000008 "乙" 02 04 03 01`)
  expect(opened).toEqual([
    [PanelTabType.sheJiao_marryAccept, [7, 3, '霞', true]],
    [
      PanelTabType.sheJiao_oathAccept,
      {
        firstId: 7,
        firstName: '甲',
        firstCareer: 1,
        otherId: 8,
        otherName: '乙',
        otherCareer: 2,
        type: 4,
        pos: 3,
        isAA: 1,
      },
    ],
  ])
})

test.each<[string, (sender: MarryOathMessageSender) => void, number, string]>([
  ['propose marriage', s => s.sendMarryApply(7, 3, true), codes.MARRY_REQUEST, '0000000000000007 03 01'],
  [
    'accept a proposal',
    s => s.sendIsAccept(true, 7, 3, 99),
    codes.MARRY_REPLEY,
    '01 03 0000000000000007 0063',
  ],
  ['strengthen the ring', s => s.sendStrengthLevelUp(), codes.MARRY_UP_LEVEL, ''],
  ['advance the ring', s => s.sendAdvanceRing(4), codes.MARRY_ADVANCED, '04'],
  ['divorce', s => s.sendBreakMarry(), codes.MARRY_DIVORCE, ''],
  [
    'swear an oath',
    s => s.sendOathApply(7, 8, 3, false),
    codes.OATH_REQUEST,
    '0000000000000007 0000000000000008 03 00',
  ],
  [
    'join an oath',
    s => s.sendOathRepley(7, true, 2, 99),
    codes.OATH_REPLAY,
    '0000000000000007 01 02 00000063',
  ],
  ['break the oath', s => s.sendBreakOath(), codes.OATH_DEVOICE, ''],
  ['advance the token', s => s.sendAdvanceXinWu(2), codes.OATH_ADVANCE, '02'],
  ['get the members of the oath', s => s.sendGetBrotherInfo(), codes.OATH_BROTHER_INFO, ''],
])('the request to %s is sent with its fields', (_name, send, code, payload) => {
  send(facade.marryOathMessageSender)
  expect(server.takeRequests()).toEqual([request(code, payload)])
})
