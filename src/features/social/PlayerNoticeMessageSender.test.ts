import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer } from '../../../tests/support/FakeServer'
import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PlayerNoticeManager } from './PlayerNoticeManager'

let server: FakeServer
let told: unknown[]

beforeEach(() => {
  server = FakeServer.connect()
  told = []
  const tellAll: ProxyHandler<PlayerNoticeManager> = {
    get:
      (_manager, name) =>
      (...values: unknown[]) =>
        told.push([name, ...values]),
  }
  facade.playerNoticeManager = new Proxy({} as PlayerNoticeManager, tellAll)
})

test.each<[number, string, unknown[]]>([
  [11, `03 000c "云"`, ['advacneNotice', 3, 12, '云']],
  [42, `00000007 "云" 01 00000001 0002 0003 0004`, ['worldBossBeSkill', '云', 7, [[1, 2, 3, 4]]]],
  [42, `00000007 "云" 00`, ['worldBossBeSkill', '云', 7, []]],
  [45, '', ['worldBossNotice', 5]],
  [46, '', ['worldBossNotice', 0]],
  [49, `"败" "胜" 0005`, ['warShutdown', '胜', '败', 5]],
  [50, `"云" 000a`, ['warKillCount', '云', 10]],
  [56, `"云"`, ['tanbaoOpenBoxNotice', '云']],
  [57, `"云"`, ['zhuoYaoKillBossNotice', '云']],
  [61, `01 "青云" 00000007`, ['getZhanQiNotice', 1, '青云', 7]],
  [65, `"青云" "云" 02 0a`, ['familyFightGuWuNotice', '云', '青云', 2, 10]],
  [67, `"云" "霞" 03`, ['marryNotice', '云', '霞', 3]],
  [80, `"甲" "乙" "丙" 04`, ['oathNotice', '甲', '乙', '丙', 4]],
  [94, `"云" 01 00000001 00000002`, ['luckyChouJiangNotice', '云', [[1, 2]]]],
  [95, `"云" 01 00000001 00000002 0064`, ['luckyGetJiangNotice', '云', [[1, 2]], 100]],
  [96, `"旧" "新"`, ['playerRenameNotice', '旧', '新']],
  [97, `"云" "青云"`, ['createClubNotice', '云', '青云']],
  [100, `"云"`, ['zhanShenLoginNotice', '云']],
  [101, `00000007 "云"`, ['titleNotice', 7, '云']],
  [102, `"云" 0064`, ['dailyFirstRechargeNotice', '云', 100]],
  [103, `00000007 "云"`, ['familyTreasureNotice', '云', 7]],
  [104, `0005 "云"`, ['warOfKingsLianZhanNotice', '云', 5]],
  [106, `"妖"`, ['clubBossKilledMonsterNotice', '妖']],
  [107, `"云" "羽衣" 02`, ['fashionActiveNotice', '云', '羽衣', 2]],
  [108, `04 "云"`, ['wuShenPlayerQuite', '云', 4]],
  [109, '', ['wuShenFlush']],
  [110, `"甲" "乙" 01`, ['doushendianNotice', '甲', '乙', 1]],
])('notice %d with the fields %s is passed to the method that shows it', (type, fields, expected) => {
  server.send(ProtocolCodes.NOTICE_MESSAGE, `00${type.toString(16).padStart(2, '0')} ${fields}`)
  expect(told).toEqual([expected])
})

test('an unknown notice is logged and shows nothing', () => {
  const trace = vi.spyOn(console, 'log').mockImplementation(() => {})
  server.send(ProtocolCodes.NOTICE_MESSAGE, '0063 ff')
  expect(trace).toHaveBeenCalledWith('++++++++未处理公告类型：99+++++++++')
  expect(told).toEqual([])
})
