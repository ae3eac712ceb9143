import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { gameData } from '../../core/roots'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { SceneModule } from '../../scene/SceneModule'
import { WarMessageSender } from './WarMessageSender'

const panels = {
  hideZhuoYaoMatchPanel: vi.fn(),
  hideXunBaoMatchPanel: vi.fn(),
  hideLieMoMatchPanel: vi.fn(),
  hideTGHJMatchPanel: vi.fn(),
}
let server: FakeServer
let sender: WarMessageSender

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  vi.clearAllMocks()
  sender = new WarMessageSender()
  sender.add({ scenePanelController: panels } as unknown as SceneModule)
})

test('the requests of the timed events are encoded with their ids', () => {
  sender.sendDoushenFight(2 ** 32 + 5, 7)
  sender.sendWuShenEnter(21011, 4)
  sender.sendJiazuGuWu(2, 3)
  sender.sendTghjBoxTrans(2)
  sender.sendLieMoDuiHuan(3)
  sender.sendWuShenMatchStart()
  sender.sendTGPSAward()
  sender.sendDoushenAddTime()
  expect(server.takeRequests()).toEqual([
    request(codes.DOUSHEN_FIGTH, '00000001 00000005 00000007'),
    request(codes.WUSHEN_ENTER_LAYER, '00005213 04'),
    request(codes.JIAZU_WAR_GUWU, '02 03'),
    request(codes.TGHJ_TRANS, '02'),
    request(codes.LIEMO_DUIHUAN_AWARD, '03'),
    request(codes.COPY_ENTER, '00016384 0001'),
    request(codes.TGPS_GET_AWARD),
    request(codes.DOUSHEN_TIMES),
  ])
})

const wideNumber = (low: string) => `00000000 000000${low}`

describe('the messages of timed events fill the models:', () => {
  test.each([
    [
      'the scores of the three camps',
      codes.DALUANDOU_INFO,
      'ffff 0102 0001 02 00000005 00000064',
      () => {
        const { selfRank, selfScore, camps } = gameData.warDatas.daLuanDouInfo
        return [selfRank, selfScore, camps.get(2)]
      },
      [65535, 258, { players: 5, score: 100 }],
    ],
    [
      'the ranking of the three camps',
      codes.DALUANDOU_RANK,
      `0001 03 0002 ${wideNumber('09')} 0001 41 0030 00000007 0008`,
      () => gameData.warDatas.daLuanDouInfo.rankList.get(2),
      { warState: 3, userId: 9, nick: 'A', level: 48, fighting: 7, score: 8 },
    ],
    [
      'the number of players in the layers of the war of gods',
      codes.WUSHEN_BOSS_HURTAWARD_INFO,
      `${wideNumber('11')} 01 04 09 02 00000005 00000006`,
      () => {
        const { selfHurt, hasNumsList, hasAwardList } = gameData.warDatas.wuShenInfo
        return [selfHurt, hasNumsList.get(4), hasAwardList]
      },
      [17, 9, [5, 6]],
    ],
    [
      'the best players of a layer in the war of gods',
      codes.WUSHEN_CURRENTLAYER_RANK_INFO,
      `0c 01 ${wideNumber('09')} 02 0001 41 ${wideNumber('63')} 00 00`,
      () => {
        const { currentRoomNums, rankInfoList } = gameData.warDatas.wuShenInfo
        return [currentRoomNums, rankInfoList.get(1)?.nick, rankInfoList.get(1)?.combat]
      },
      [12, 'A', 99],
    ],
    [
      'the rewards of an illusion box, sorted by place',
      codes.TGHJ_BOX,
      '01 02 03 00000007 00000001 00 01 00000008 00000002 01',
      () => gameData.warDatas.tghjInfo.boxItems.get(1)?.map(({ place, id, count }) => [place, id, count]),
      [
        [1, 8, 2],
        [3, 7, 1],
      ],
    ],
    [
      'the goods of the merchants',
      codes.TGPS_INFO_LIST,
      `01 ${wideNumber('09')} 0384`,
      () => gameData.warDatas.tgpsInfo.infoList.get(9),
      900,
    ],
    [
      "the ranking of the people's boss, sorted by damage",
      codes.QMZF_RANK_INFO,
      `02 ${wideNumber('01')} 0001 41 ${wideNumber('05')} ${wideNumber('02')} 0001 42 ${wideNumber('06')}`,
      () => gameData.warDatas.qmzfInfo.damageRankList.map(({ nick }) => nick),
      ['B', 'A'],
    ],
    [
      "the player's own damage to the people's boss",
      codes.QMZF_PERSON_INFO,
      `${wideNumber('01')} ${wideNumber('05')} 0001 41`,
      () => gameData.warDatas.qmzfInfo.selfInfo,
      { userId: 1, damage: 5, nick: 'A' },
    ],
    [
      'the offers of the demon hunt',
      codes.LIEMO_INFO,
      '02 03 01 04 02',
      () => [gameData.warDatas.lieMoInfo.hasRefreshCount, gameData.warDatas.lieMoInfo.tempIdList],
      [2, [1, 4, 2]],
    ],
  ])('%s', (_, code, payload, read, expected) => {
    server.send(code, payload)
    const found = read()
    if (Array.isArray(expected) || typeof expected !== 'object') expect(found).toEqual(expected)
    else expect(found).toMatchObject(expected)
  })
})

test('a player who has left the melee stays in its ranking, and no player is listed twice', () => {
  const row = (user: string, online: string, lives: string, score: string) =>
    `${wideNumber(user)} ${online} ${lives} 01 000000${score} 0001 41`
  server.send(
    codes.LUANDOU2_INFO,
    `02 ${row('01', '01', '03', '05')} ${row('02', '01', '03', '09')} ${row('01', '01', '03', '05')}`,
  )
  server.send(codes.LUANDOU2_INFO, `01 ${row('01', '00', '02', '09')} ${row('01', '00', '02', '09')}`)
  const { list, selfInfo } = gameData.warDatas.luanDou2Info
  expect(list.map(({ userId, online }) => [userId, online])).toEqual([
    [2, 1],
    [1, 0],
  ])
  expect(selfInfo?.sign).toBe(2)
})

test('players with the same score in the melee stand in the order of their ranks', () => {
  const row = (user: string, rank: string) => `${wideNumber(user)} 01 03 ${rank} 00000005 0001 41`
  server.send(codes.LUANDOU2_INFO, `02 ${row('01', '01')} ${row('02', '02')} ${row('01', '01')}`)
  server.send(codes.LUANDOU2_INFO, `02 ${row('01', '02')} ${row('02', '01')} ${row('01', '02')}`)
  expect(gameData.warDatas.luanDou2Info.list.map(({ userId }) => userId)).toEqual([2, 1])
})

test('the last score of a player stays known after he has left a layer of the war of gods', () => {
  const there = (user: string, swords: string) => `${wideNumber(user)} 01 01 000000${swords} 0001 41 00000005`
  server.send(codes.WUSHEN_INFO, `02 02 ${there('01', '03')} ${there('02', '04')} ${there('01', '03')}`)
  server.send(codes.WUSHEN_INFO, `02 02 ${wideNumber('02')} 00 ${there('01', '07')} ${there('01', '07')}`)
  const { list, itemList, selfInfo } = gameData.warDatas.wuShenInfo
  expect(list.map(({ userId }) => userId)).toEqual([1])
  expect([itemList.get(1)?.score, itemList.get(2)?.score, selfInfo?.score]).toEqual([7, 4, 7])
})

test('the end of a match search closes its panel, and a tip tells if no entry is left today', () => {
  const tips = recordTips()
  for (const [code, hide] of [
    [codes.ZHUOYAO_MATCH, panels.hideZhuoYaoMatchPanel],
    [codes.COPY_XUNBAO_MATCH, panels.hideXunBaoMatchPanel],
    [codes.LIEMO_MATCH_BEGIN, panels.hideLieMoMatchPanel],
    [codes.TGHJ_MATCH, panels.hideTGHJMatchPanel],
  ] as const) {
    server.send(code, '00')
    expect(hide).not.toHaveBeenCalled()
    server.send(code, '01')
    expect(hide).toHaveBeenCalledOnce()
  }
  expect(tips).toEqual([])
  server.send(codes.ZHUOYAO_MATCH, '02')
  expect(tips).toEqual(['次数已用完'])
})

test('the tip after a failed encouragement shows the raised success rate, also above 127 percent', () => {
  const tips = recordTips()
  for (const rate of ['00', '1e', 'c8']) server.send(codes.JIAZU_WAR_GUWURESULT, rate)
  expect(tips).toEqual(['鼓励成功', '鼓舞失败，成功率+30%', '鼓舞失败，成功率+200%'])
})

test('the event about a draw from an illusion box has place 0 if the draw was refused', () => {
  server.send(codes.TGHJ_BOX, '01 01 03 00000007 00000001 00')
  const drawn = recordEvents(gameData.warDatas.tghjInfo, 'war_tghj_boxTrans')
  server.send(codes.TGHJ_TRANS, '01 00')
  server.send(codes.TGHJ_TRANS, '01 03')
  expect(drawn.map(([, place]) => place)).toEqual([0, 3])
  expect(gameData.warDatas.tghjInfo.getItemLeftCount(1)).toBe(0)
})

test('a second visit to the imp hunt begins with the same boxes', () => {
  const { zhuoyaoInfo } = gameData.warDatas
  zhuoyaoInfo.init()
  zhuoyaoInfo.init()
  expect(zhuoyaoInfo.items.map(({ monsters }) => monsters.map(({ needCount }) => needCount))).toEqual([
    [20, 20, 20],
    [45, 45, 45],
    [80, 80, 80],
  ])
})

test('leaving a copy clears the state of the timed events', () => {
  server.send(codes.LIEMO_INFO, '02 03 01 04 02')
  server.send(codes.TGPS_INFO_LIST, `01 ${wideNumber('09')} 0384`)
  gameData.warDatas.clearCopyId()
  expect(gameData.warDatas.lieMoInfo.tempIdList).toEqual([])
  expect(gameData.warDatas.tgpsInfo.infoList.size).toBe(0)
})
