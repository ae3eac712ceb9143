import { beforeEach, describe, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ClubBossCopyInfo } from './ClubBossCopyInfo'
import type { CopyInfo } from './CopyInfo'
import { CopySweepInfo } from './CopySweepInfo'
import { TeamCopyInfo } from './TeamCopyInfo'
import { XiuxianCopyInfo } from './XiuxianCopyInfo'

const MATERIALS = 50101
const CULTIVATION_COPY = 50201
const GUARD = 51101
const CLUB_BOSS = 16610

let server: FakeServer
let copyInfo: CopyInfo

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  ;({ copyInfo } = gameData)
})

describe('entering and leaving a copy', () => {
  test('the requests contain the id of the copy and the number of the mission, from 1', () => {
    facade.copyMessageSender.sendEnterCopy(MATERIALS)
    facade.copyMessageSender.sendEnterCopy(MATERIALS, 2)
    facade.copyMessageSender.sendExitCopy()
    expect(server.takeRequests()).toEqual([
      request(ProtocolCodes.COPY_ENTER, '0000c3b5 0001'),
      request(ProtocolCodes.COPY_ENTER, '0000c3b5 0003'),
      request(ProtocolCodes.COPY_EXIT),
    ])
  })

  test("the server's answers begin and end a run through the copy", () => {
    const heard = recordEvents(facade.dispatcher, 'copy_exit')
    copyInfo.getCopyInfo(MATERIALS).updateMonster(3, 4)
    server.send(ProtocolCodes.COPY_ENTER, '0000c3b5 01 00000007')
    expect(copyInfo).toMatchObject({ currentId: MATERIALS, lastId: 0 })
    expect(copyInfo.currentCopyInfo).toMatchObject({ copyId: MATERIALS, missionId: 7, leftMonster: 0 })
    expect(copyInfo.currentCopyInfo!.copyTemplateInfo!.id).toBe(MATERIALS)
    expect(gameData.statInfo.getCopyInfo(MATERIALS).currentEnterCount).toBe(1)
    server.send(ProtocolCodes.COPY_EXIT, '0000c3b5')
    expect([copyInfo.currentId, copyInfo.lastId, copyInfo.currentCopyInfo]).toEqual([-1, MATERIALS, null])
    expect(heard).toEqual([['copy_exit', MATERIALS]])
  })

  test('all club expeditions share one entry counter', () => {
    server.send(ProtocolCodes.COPY_ENTER, '00003fb6 01 00000001')
    expect([16110, 16310].map(id => gameData.statInfo.getCopyInfo(id).currentEnterCount)).toEqual([1, 0])
  })

  test.each([
    ['00000000 00', []],
    ['00000001 00 0000001e', ['请30秒后再次进入']],
    ['00000002 00', ['战场人数已满']],
    ['00000007 00', ['活动未开启!']],
  ])('the refusal %s shows its tip, and the player is in no copy', (answer, expected) => {
    const tips = recordTips()
    server.send(ProtocolCodes.COPY_ENTER, answer)
    expect([tips, copyInfo.currentId]).toEqual([expected, 0])
  })
})

describe('the state of a run through a copy', () => {
  test('keeps values that are missing in an update, and still sends the event', () => {
    const run = copyInfo.getCopyInfo(MATERIALS)
    const heard = recordEvents(run, 'copy_timeUpdate', 'copy_waveUpdate')
    run.updateTime(60, 90)
    run.updateTime(30, null)
    run.updateWave(null, 5)
    expect(run).toMatchObject({ leftTime: 30, totalTime: 90, currentWave: 0, totalWave: 5 })
    expect(heard).toHaveLength(3)
    expect(copyInfo.getCopyInfo(MATERIALS)).toBe(run)
  })

  test('adds claimed awards to the known ones, until an empty list clears them', () => {
    const heard = recordEvents(copyInfo, 'copy_awardStateUpdate')
    const accept = (payload: string) => {
      server.send(ProtocolCodes.COPY_STARCOUNT, `01 0000c3b5 ${payload}`)
      return [...copyInfo.getCopyInfo(MATERIALS).boxAcceptState]
    }
    expect(accept('01 00000001 03 02 0004 0005')).toEqual([4, 5])
    expect(accept('00 01 0006')).toEqual([4, 5, 6])
    expect(accept('00 00')).toEqual([])
    expect(heard).toHaveLength(3)
  })

  test('keeps the total of stars in the cultivation copy, but not the stars of the last run', () => {
    server.send(ProtocolCodes.COPY_STARCOUNT, '01 0000c419 02 00000001 03 00000002 02 01 0004')
    const run = copyInfo.getCopyInfo(CULTIVATION_COPY) as XiuxianCopyInfo
    expect(run).toBeInstanceOf(XiuxianCopyInfo)
    copyInfo.setCopyId(CULTIVATION_COPY, 1)
    server.send(ProtocolCodes.COPY_STARCOMPLATE, '02')
    expect(run.currentStar).toBe(2)
    copyInfo.setCopyId(CULTIVATION_COPY, 1)
    expect([run.starCount, [...run.awardStarList], run.currentStar]).toEqual([5, [4], 0])
  })

  test('contains the team and the health of the fairy in the guard copy', () => {
    const run = copyInfo.getCopyInfo(GUARD) as TeamCopyInfo
    expect(run).toBeInstanceOf(TeamCopyInfo)
    const heard = recordEvents(run, 'copy_npcHpUpdate', 'copy_teamUpdate')
    server.send(ProtocolCodes.SHOUHU_INFO_UPDATE, '0064 01 02 09 "宁采"')
    server.send(ProtocolCodes.SHOUHU_INFO_UPDATE, '0028 00')
    expect(heard).toEqual([['copy_teamUpdate'], ['copy_npcHpUpdate']])
    expect(run.teamList).toMatchObject([{ career: 2, level: 9, nick: '宁采' }])
    copyInfo.setCopyId(GUARD, 1)
    expect([run.npcHp, run.teamList.length]).toEqual([100, 1])
    run.setNpcHp(40)
    copyInfo.clearCopyId()
    expect([run.npcHp, run.teamList.length]).toEqual([40, 0])
  })

  test('contains the damage ranking of a boss', () => {
    const boss = copyInfo.getCopyInfo(CLUB_BOSS) as ClubBossCopyInfo
    expect(boss).toBeInstanceOf(ClubBossCopyInfo)
    boss.setDamageRankInfo(
      bytes(
        '00000009 000dc139 0000000000000064 0000000000000032 01 01 0000000000000007 "甲" 0000000000000005',
      ),
    )
    expect(boss).toMatchObject({ remainTime: 9, monsterId: 901433, monsterMaxHp: 100, monsterCurHp: 50 })
    expect(boss.damageRankList).toMatchObject([{ rank: 1, userId: 7, nick: '甲', damage: 5 }])
    const { worldBossInfo } = copyInfo
    const row = (nick: string, damage: string) => `0000000000000007 "${nick}" 00000000000000${damage}`
    worldBossInfo.setDamageRankInfo(
      bytes(`0000000000000064 03 ${row('甲', '0a')} ${row('乙', '1e')} ${row('丙', '14')}`),
    )
    expect(worldBossInfo.damageRankList.map(({ nick }) => nick)).toEqual(['乙', '丙', '甲'])
    worldBossInfo.setSelfDamageInfo(bytes('0000000000000007 0000000000000005 "甲" 0003'))
    expect(worldBossInfo.selfInfo).toMatchObject({ userId: 7, damage: 5, nick: '甲', serverId: 3 })
  })
})

test('the result of a sweep is decoded and sent as an event', () => {
  const heard = recordEvents(copyInfo, 'copy_sweepComplate')
  const sweep = new CopySweepInfo().readFrom(bytes('01 00000005 00000002 00 ff 0000c3b5 00000001'))
  copyInfo.sweepComplate(sweep)
  expect(heard).toEqual([['copy_sweepComplate', sweep]])
  expect(sweep).toMatchObject({ copyId: MATERIALS, missionId: 1, itemList: [{ templateId: 5, count: 2 }] })
})

test('a logout clears the state of all copies', () => {
  copyInfo.setCopyId(MATERIALS, 1)
  copyInfo.lastId = MATERIALS
  copyInfo.clearData()
  expect(copyInfo).toMatchObject({ currentId: 0, lastId: 0, currentCopyInfo: null })
  expect(copyInfo.copyInfoList.size).toBe(0)
})
