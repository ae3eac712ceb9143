import { beforeEach, describe, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { FakeServer } from '../../../tests/support/FakeServer'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { FamilyTreasuresBaseTemplateInfo } from '../../data/templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../data/templates/FamilyTreasuresBoxTemplateList'
import { filled } from '../../net/wire'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'
import { JoinTip } from './clubMessages'

const id = (value: number) => value.toString(16).padStart(16, '0')
const int = (value: number) => value.toString(16).padStart(8, '0')

beforeEach(() => {
  makeRoots()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
})

describe('the player’s club', () => {
  const member = (userId: number, job: number, fight: number, online: number, seen = 0) =>
    `012d ${id(userId)} "甲" 0032 00000005 ${int(fight)} 0${online} ${int(seen)} 0${job} 01`

  test('sorts its members by online state, job, combat power and last login', () => {
    const { clubInfo } = gameData
    const heard = recordEvents(clubInfo, 'club_memberList_update_Kick', 'club_memberList_update_jobUpdate')
    const members = [
      member(1, 0, 10, 0, 100),
      member(2, 0, 900, 1),
      member(3, 2, 5, 0),
      member(4, 0, 1000, 1),
      member(5, 0, 10, 0, 200),
      member(6, 1, 5, 1),
    ]
    clubInfo.initMember(bytes(`0006 ${members.join(' ')}`))
    const ids = () => clubInfo.members.map(({ userId }) => userId)
    expect(ids()).toEqual([6, 4, 2, 3, 5, 1])
    clubInfo.clubJobUpdate(bytes(`${id(2)} 02`))
    clubInfo.ClubMemberkick(bytes(id(4)))
    clubInfo.ClubMemberkick(bytes(id(99)))
    expect([ids(), clubInfo.members[1]!.job]).toEqual([[6, 2, 3, 5, 1], 2])
    expect(heard).toEqual([
      ['club_memberList_update_jobUpdate', 2],
      ['club_memberList_update_Kick', 1],
    ])
  })

  test('is decoded, together with the job, contribution and rewards of the player', () => {
    const { clubInfo } = gameData
    clubInfo.init(
      bytes(`012d ${id(7)} 0003 "青云阁" ffffffff "欢迎" 00000002 00000064 05 "宁采" 02 00000003 00000009`),
    )
    clubInfo.initMyData(bytes('02 00000032 00000064 01 02 02 01 03'))
    expect(clubInfo).toMatchObject({ id: 7, level: 3, wealth: -1, memberCount: 5, autoInFightLevel: 2 })
    expect(clubInfo).toMatchObject({ myJob: 2, myTotalGongxian: 100, godTreeAwardList: new Set([1, 3]) })
    expect(gameData.selfPlayerInfo!.moneyInfo.banggong).toBe(50)
    clubInfo.clubXinFaInfo(bytes(`0002 02 0001 00000005 0002 00000006 ${id(9)}`))
    clubInfo.clubXinFaInfo(bytes(`0003 01 0001 00000008 ${id(9)}`))
    expect([...clubInfo.xinFaAttrList]).toEqual([
      [1, 8],
      [2, 6],
    ])
    clubInfo.clearData()
    expect(clubInfo).toMatchObject({ id: 7, name: '青云阁', godTreeNum: 0, xinFaLevel: 0 })
  })

  test('has one expedition at a time, which can be started anew', () => {
    const { clubInfo } = gameData
    const tips = recordTips()
    const heard = recordEvents(clubInfo, 'club_expeditionBossHp')
    for (const copyId of [16110, 16210]) {
      clubInfo.clubExpeditionBossHPInfo(bytes(`${int(copyId)} 00000003 ${id(500)} 01`))
    }
    expect([...clubInfo.bossMissionList]).toEqual([[16210, { missionId: 3, damage: 500 }]])
    for (const result of ['01', '00', '00']) clubInfo.clubExpeditionResetInfo(bytes(`${result} 00003f52`))
    expect([...clubInfo.bossMissionList.values()]).toEqual([{ missionId: 0, damage: 0 }])
    expect([clubInfo.bossExpeditionRestNum, heard.length]).toEqual([0, 4])
    expect(tips).toEqual(['家族财富不够!', '重置成功!', '重置成功!'])
  })

  test('removes an answered applicant, and fires no event for an empty list of own applications', () => {
    const { clubInfo } = gameData
    const heard = recordEvents(clubInfo, 'club_RequteInfo')
    const apply = (userId: number) => `012d ${id(userId)} "乙" 0032 02 01 00000064`
    clubInfo.initApplyList(bytes(`0002 ${apply(1)} ${apply(2)}`))
    clubInfo.clubPlayerApplyDeal(bytes(id(1)))
    expect(clubInfo.applys).toMatchObject([{ userId: 2, career: 2 }])
    clubInfo.requteClubInfo(bytes(`01 ${id(7)} 02`))
    clubInfo.requteClubInfo(bytes('00 03'))
    expect([clubInfo.selfRequteList, clubInfo.selfRequteNum, heard.length]).toEqual([[], 3, 1])
  })
})

test('the clubs of all loaded pages are stored together, by their rank', () => {
  const { clubItemList } = gameData
  const heard = recordEvents(clubItemList, 'club_list_update')
  const club = (clubId: number) => `012d ${id(clubId)} "青云阁" 0003 0001 00000064 05 ${id(9)} "宁采" 01`
  clubItemList.init(bytes(`00000009 0002 03 ${club(1)} ${club(2)} ${club(3)}`))
  clubItemList.init(bytes('00000008 0003 00'))
  expect([...clubItemList.clubList].map(([place, { clubId }]) => [place, clubId])).toEqual([
    [7, 1],
    [8, 2],
    [9, 3],
  ])
  expect([clubItemList.totalClubCount, heard]).toEqual([8, [['club_list_update', 12]]])
})

describe('club treasures', () => {
  const NOW = 1000

  beforeEach(() => {
    const { familyTreasuresBaseTemplateList, familyTreasuresBoxTemplateList } = gameData.allTemplates
    fillTable(familyTreasuresBaseTemplateList, [
      filled(FamilyTreasuresBaseTemplateInfo, { id: 1, wabao_times: 3 }),
    ])
    fillTable(
      familyTreasuresBoxTemplateList,
      [1, 2, 3].map(stage => filled(FamilyTreasuresBoxTemplateInfo, { id: stage, stage })),
    )
    gameData.serverTime.getSystemTimeSec = () => NOW
  })

  /** A message with today's digs, the time of the next free dig, and two boxes on offer. */
  const offers = (digs: number, free: number) =>
    `0${digs} 00000000 ${int(free)} 00000000 00000000 00 02 01 00000001 02 00000003`
  const own = (endTime: number) => `01 0005 00000002 ${int(endTime)} 00000000 ""`
  const others = (helperId: number, endTime: number) =>
    `02 ${id(7)} 0005 00000003 ${id(0)} ${int(endTime)} 02 "甲" ${id(8)} 0006 00000001 ${id(helperId)} ${int(endTime)} 02 "乙"`

  test.each<[what: string, isWaiting: boolean, tab: number, payload: string]>([
    ['a free dig', true, 1, offers(2, NOW)],
    ['a dig that is not free yet', false, 1, offers(2, NOW + 1)],
    ['a free dig above the daily limit', false, 1, offers(3, NOW)],
    ['the player’s own box that is dug out', true, 2, own(NOW)],
    ['the player’s own box that is not dug out yet', false, 2, own(NOW + 1)],
    ['a member who wants help', true, 3, others(0, NOW + 9)],
    ['a box with which the player still helps', false, 3, others(9, NOW + 9)],
    ['a box that was dug out with the player’s help', true, 3, others(9, NOW)],
    ['an empty list of members who want help', false, 3, '00'],
  ])('the red dot for %s is shown: %s', (_what, isWaiting, tab, payload) => {
    const { familyTreasuresInfo: info } = gameData
    const heard = recordEvents(info, 'familyTreasuresPopUpdate')
    const read = [info.updateBaseInfo, info.updateMyTreasures, info.updateHelpList][tab - 1]!
    read.call(info, bytes(payload))
    expect(heard).toEqual([['familyTreasuresPopUpdate', [tab, isWaiting]]])
  })

  test('the best boxes come first, and can be claimed after the player has left his club', () => {
    const { familyTreasuresInfo: info } = gameData
    info.updateBaseInfo(bytes(offers(1, 0)))
    expect(info.offers.map(({ position }) => position)).toEqual([2, 1])
    expect(info.isNoClubButHasTask()).toBe(false)
    info.updateHelpList(bytes(others(9, 0)))
    expect(info.memberBoxes.map(({ ownerName }) => ownerName)).toEqual(['乙', '甲'])
    expect(info.isNoClubButHasTask()).toBe(true)
    gameData.selfPlayerInfo!.clubId = 7
    expect(info.isNoClubButHasTask()).toBe(false)
    info.clearData()
    expect(info).toMatchObject({ digCount: 0, offers: [], memberBoxes: [], canHelpOthers: true })
  })
})

test('markup in the name of a club is shown as plain text', () => {
  const server = FakeServer.connect()
  const tips = recordTips()
  server.send(ProtocolCodes.CLUB_JOIN_TIP, `${int(JoinTip.joined).slice(-2)} "[0xFF0000]宗[-]#aa"`)
  expect(tips).toEqual(['［0xFF0000]宗［-]＃aa加入成功'])
})
