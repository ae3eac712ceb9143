import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordAlerts } from '../../../tests/support/recordAlerts'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { packed } from '../../net/wire'
import { copyResetsReply } from './copyMessages'
import { TeamKind } from './teamMessages'

const MATERIALS = 50101
const SKY_TOWER = 10004
const TUTORIAL = 20103
const ANY_COPY = 99

let server: FakeServer

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
})

test('a request for a reward of a copy writes the copy and the reward to the console', () => {
  const log = vi.spyOn(console, 'log')
  facade.copyMessageSender.sendStarAward(MATERIALS, 4)
  expect(log).toHaveBeenCalledWith('#sendStarAward', MATERIALS, 4)
})

test('the requests for awards, resets, entries and bounties are encoded with their ids', () => {
  const sender = facade.copyMessageSender
  sender.sendStarAward(MATERIALS, 4)
  sender.sendCopyReset(14)
  sender.sendGetCopyInfo([MATERIALS, SKY_TOWER])
  sender.sendGetCopyInfo([])
  sender.sendXuanshangFresh(3)
  expect(server.takeRequests()).toEqual([
    request(codes.COPY_STARACCEPT, '0000c3b5 00000004'),
    request(codes.COPY_REST, '0000000e'),
    request(codes.COPY_INFO_UPDATE, '02 0000c3b5 00002714'),
    request(codes.COPY_INFO_UPDATE, '00'),
    request(codes.XUANSHANG_FRESH, '03'),
  ])
})

describe('a run through a copy', () => {
  test('ignores messages about other copies, or from before its beginning', () => {
    const waves = (copyId: string) => `${copyId} 0002 0005 00000001 00000009 0000001e 00000064 000000c8`
    server.send(codes.COPY_SHOWHU_UPDATE, waves('0000c3b5'))
    server.send(codes.COPY_MONSTERUPDATE, '00000003 00000004')
    gameData.copyInfo.setCopyId(MATERIALS, 1)
    const run = gameData.copyInfo.currentCopyInfo
    server.send(codes.COPY_TIMEUPDATE, '0000003c 0000005a')
    server.send(codes.COPY_SHOWHU_UPDATE, waves('00002714'))
    expect(run).toMatchObject({ leftTime: 60, totalTime: 90, currentWave: 0, leftMonster: 0 })
    server.send(codes.COPY_SHOWHU_UPDATE, waves('0000c3b5'))
    server.send(codes.COPY_MONSTERUPDATE, '00000003 00000004')
    expect(run).toMatchObject({ leftTime: 30, totalTime: 0, currentWave: 2, totalWave: 5 })
    expect(run).toMatchObject({ exp: 100, copper: 200, leftMonster: 3, totalMonster: 4 })
  })

  test.each([
    ['shows the result window at its end', MATERIALS, 0, true],
    ['shows no result window in a tutorial copy', TUTORIAL, 0, false],
    ['shows no result window if the tutorial skips the next result window', MATERIALS, ANY_COPY, false],
    ['shows the result window if the tutorial only skips it in another copy', MATERIALS, TUTORIAL, true],
  ])('%s', (_what, copyId, guideCopyId, isShown) => {
    gameData.guideCopyId = guideCopyId
    const results: unknown[] = []
    facade.dispatcher.addEventListener(
      EventNames.copy_showComplatePanel,
      ({ data: [id, result] }) => results.push([id, (result as ByteArray).readShort()]),
      results,
    )
    server.send(codes.COPY_EXIT_PANEL, `${copyId.toString(16).padStart(8, '0')} 0102`)
    expect(results).toEqual(isShown ? [[copyId, 0x102]] : [])
    expect(gameData.guideCopyId).toBe(guideCopyId === ANY_COPY ? 0 : guideCopyId)
  })

  test('counts as an entry, also if the player has only swept the copy', () => {
    const heard = recordEvents(gameData.copyInfo, 'copy_sweepComplate')
    server.send(codes.COPY_SWEEP_COMPLATE, '01 00000005 00000002 00 ff 0000c3b5 00000001')
    expect(heard).toMatchObject([
      ['copy_sweepComplate', { copyId: MATERIALS, missionId: 1, itemList: [{ templateId: 5, count: 2 }] }],
    ])
    expect(gameData.statInfo.getCopyInfo(MATERIALS).currentEnterCount).toBe(1)
  })
})

describe('bosses', () => {
  test('keep their state if a message does not contain them', () => {
    const { bossItemList } = gameData
    const heard = recordEvents(bossItemList, 'worldBoss_stateUpdate', 'xuanshang_infoUpdate')
    server.send(codes.BOSS_UPDATE, '02 00000001 00000000 00000002 00000001')
    const first = bossItemList.getBossInfo(1)
    server.send(codes.BOSS_UPDATE, '01 00000001 00000001')
    expect(first).toBe(bossItemList.getBossInfo(1))
    expect([1, 2].map(id => bossItemList.getBossInfo(id)!.fleshState)).toEqual([1, 1])
    server.send(codes.XUANSHANG_INFO, '02 03 02 01 00000007 04 00 02 00000008 05 00')
    server.send(codes.XUANSHANG_INFO, '01 02 01 02 00000009 01 01')
    expect([...bossItemList.xuanshangList.values()]).toMatchObject([
      { bossId: 7, star: 4, isKill: false },
      { bossId: 9, star: 1, isKill: true },
    ])
    expect(bossItemList).toMatchObject({ xuanshangFreshCount: 1, xuanshangTeamCount: 2 })
    expect(heard).toHaveLength(4)
    bossItemList.clearData()
    expect([bossItemList.getBossInfo(1), bossItemList.xuanshangList.size]).toEqual([undefined, 0])
  })

  test('get their respawn times from the message about resets', () => {
    const { bossItemList, statInfo } = gameData
    const heard = recordEvents(facade.dispatcher, 'copy_reset')
    const gods = '0000000f 03 01 00013881 000dbba1 00000064'
    server.send(codes.COPY_RESTINFO, `00000003 ${gods} 0000000e 02 00 0000000c 05`)
    expect(bossItemList.godBossRestNum).toBe(3)
    expect(bossItemList.godBossList.get(80001)).toMatchObject({ monsterId: 900001, time: 100 })
    expect(statInfo.getCopyInfo(SKY_TOWER).resetNum).toBe(2)
    expect(heard).toEqual([['copy_reset']])
    const told = recordEvents(bossItemList, 'godBoss_infoUpdate')
    server.send(codes.COPY_REST, '02 00002714 07 00013881 04')
    expect([...bossItemList.godBossRestNumList]).toEqual([[80001, 4]])
    expect([statInfo.getCopyInfo(SKY_TOWER).resetNum, told.length]).toEqual([2, 1])
  })

  test('are written into the message about resets in the format in which the client reads them', () => {
    const payload = '00000002 0000000f 03 00 0000000e 02 00'
    const values = copyResetsReply.read(bytes(payload))
    expect(packed(out => copyResetsReply.write(out, values))).toEqual(
      new Uint8Array(bytes(payload).toArray()),
    )
  })
})

describe('a team', () => {
  const USER = '0000000000000007'

  test('sends its requests with other codes for the guard copy than for a bounty', () => {
    const sender = facade.copyMessageSender
    sender.sendTeamCreat(TeamKind.guard, 0)
    sender.sendTeamCreat(TeamKind.bounty, 2)
    sender.sendTeamPlayer(TeamKind.guard, 7, 0)
    sender.sendTeamPlayer(TeamKind.bounty, 0, 1)
    sender.sendTeamKickout(TeamKind.guard, 2)
    sender.sendTeamQuit(TeamKind.bounty)
    sender.sendTeamInfo(TeamKind.guard)
    sender.sendTeamEnterCopy(TeamKind.guard)
    sender.sendTeamEnterCopy(TeamKind.bounty, 2, 1)
    expect(server.takeRequests()).toEqual([
      request(codes.COPY_CREATETEAM),
      request(codes.XUANSHANG_CREATETEAM, '02'),
      request(codes.COPY_YAOQINGPLAYER, `${USER} 00`),
      request(codes.XUANSHANG_YAOQINGPLAYER, '0000000000000000 01'),
      request(codes.COPY_KICKOUTTEAM, '03'),
      request(codes.XUANSHANG_QUITTEAM),
      request(codes.COPY_TEAMINFO),
      request(codes.COPY_TEAMENTER),
      request(codes.XUANSHANG_TEAMENTER, '02 01'),
    ])
  })

  test('shows one invitation at a time, and sends the answer', () => {
    const questions = recordAlerts()
    server.send(codes.XUANSHANG_YAOQINGNOTICE, `${USER} "宁采"`)
    server.send(codes.COPY_YAOQINGNOTICE, `${USER} "小倩"`)
    const [[, text, , countDown, , accept, refuse]] = questions as [(typeof questions)[0]]
    expect([questions.length, text, countDown]).toEqual([
      1,
      '[0x00ff00]宁采[-]邀请你一起参加天宫悬赏，是否与TA并肩作战？',
      -10,
    ])
    accept!()
    refuse!()
    expect(server.takeRequests()).toEqual([
      request(codes.XUANSHANG_YAOQINGBACK, `${USER} 01`),
      request(codes.XUANSHANG_YAOQINGBACK, `${USER} 02`),
    ])
    server.send(codes.COPY_YAOQINGNOTICE, `${USER} "小倩"`)
    expect(questions).toHaveLength(2)
  })

  test.each([
    [codes.COPY_YAOQINGPLAYER, '0c', ['该好友已被邀请'], []],
    [codes.XUANSHANG_YAOQINGPLAYER, '01', [], []],
    [codes.COPY_YAOQINGBACK, '00', [], [['common_showTeamPanel', [1, false, 0]]]],
    [codes.XUANSHANG_YAOQINGBACK, '00', [], [['common_showTeamPanel', [2, false, 0]]]],
    [codes.XUANSHANG_YAOQINGBACK, '09', ['组队请求被对方拒绝'], []],
    [codes.COPY_QUITTEAM, '01', ['队伍已经解散'], [['common_hideTeamPanel']]],
    [codes.XUANSHANG_QUITTEAM, '03', [], [['team_quit', 2]]],
    [codes.COPY_KICKOUTTEAM, '02', [], [['team_quit', 1]]],
  ])('answers the message %i %s with the tips %j and the events %j', (code, payload, texts, events) => {
    const tips = recordTips()
    const heard = recordEvents(facade.dispatcher, 'common_showTeamPanel', 'common_hideTeamPanel', 'team_quit')
    server.send(code, payload)
    expect([tips, heard]).toEqual([texts, events])
  })

  test('lists its members by slot', () => {
    const heard = recordEvents(facade.dispatcher, 'team_update')
    server.send(codes.COPY_TEAMINFO, `01 ${USER} 03 02 00000064 "宁采" 01 03 00000005 01`)
    const member = { userId: 7, career: 2, combat: 100, nick: '宁采' }
    expect(heard).toMatchObject([['team_update', [null, null, member]]])
  })
})
