import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import type { LookInfo } from './LookInfo'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const BASIC = `"云" 003c 02 012d 02`
const FIGURE = `${BASIC} 01 14 000007d4 00 0000000000000007 "青云" 00 0004 00 0000ffff 00000000`
const PROPERTIES = `0000000000000200 0000000000000200 0000000a 0000000b
  00000001 00000002 00000003 00000004 00000005 00000006 00000007 00000008 00000009 0000000a`
const SWORD = '0002bf22 04 00 0001 0007 0003 00000000 00'
/** A player with a sword, a skill, a gem, a god weapon, a spouse and a sworn brother. */
const PLAYER = `0000000000000009 ${FIGURE} 0002 ${PROPERTIES} 01 ${SWORD} 01 00001011 0003
  01 01 01 01 03 0000000000000096 01 01 01 0002 01 "月" 01 02 "风"`
const BARE = `0000000000000008 ${FIGURE} 0002 ${PROPERTIES} 00 00 00 00 "" 00`
/** A mount with two stars and a soul, and one outfit. There are two lists of soul levels, and the mount is in both. */
const APPEARANCE = `01 03 0002 0000 0000 00000064 00 00 00 00 01 03 0004 01 03 0006 01 0015 01 00000835 0003`
const FIGHTS = `0000000a 01 0005 00 0000000b 0000000c 00 01 0002 0000000d 0000000e 0000000f`

let server: FakeServer

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  fillAllTables()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 65 })
})

const flags = ({ initDataFinish1, initDataFinish2, initDataFinish3 }: LookInfo) => [
  initDataFinish1,
  initDataFinish2,
  initDataFinish3,
]

test("a player's data come in three answers, of which the first clears the previous player's data", () => {
  const { lookInfo } = gameData
  server.send(codes.LOOK_PLAYER, PLAYER)
  server.send(codes.LOOK_PLAYER_FASHION, APPEARANCE)
  server.send(codes.LOOK_PLAYER_COMPARE, FIGHTS)
  expect(flags(lookInfo)).toEqual([true, true, true])
  expect(lookInfo.playerInfo).toMatchObject({ userId: 9, nick: '云', level: 60, xianwei: 2, maxHP: 512 })
  expect(lookInfo.equipList).toMatchObject([{ id: 0, templateId: 180002, qhLevel: 7, bagType: 4 }])
  expect([
    lookInfo.getSkillLevel(4113),
    lookInfo.getSkillLevel(1),
    lookInfo.getStoneExpByType(1, 3),
    lookInfo.getUseGodWeaponType(),
    lookInfo.advanceItemList.getSoulLevelByType(3),
    lookInfo.getFashionInfo(21, 2101)?.star,
  ]).toEqual([3, 0, 150, 1, 6, 3])
  expect(lookInfo).toMatchObject({ marryName: '月', oathNamelist: ['风'] })
  expect(lookInfo).toMatchObject({
    baoShiFight: 10,
    wuHunLevel: 5,
    rongLuLevel: 0,
    huanZhuangFight: 11,
    tujianFight: 12,
    liLianLevel: 0,
    xinFaLevel: 2,
    xinFaFight: 13,
    tuJianYaoJingFight: 14,
    titleFight: 15,
  })

  server.send(codes.LOOK_PLAYER, BARE)
  expect(flags(lookInfo)).toEqual([true, false, false])
  expect([lookInfo.equipList, lookInfo.getUseGodWeaponType(), lookInfo.getStoneExpByType(1, 3)]).toEqual([
    [],
    -1,
    0,
  ])
  expect([lookInfo.marryName, lookInfo.oathNamelist, lookInfo.titleFight]).toEqual(['', [], 0])
})

test("lookType and panelType are kept when a player's data arrive, and reset at logout", () => {
  const { lookInfo } = gameData
  Object.assign(lookInfo, { lookType: 1, panelType: 6 })
  server.send(codes.LOOK_PLAYER, BARE)
  expect([lookInfo.lookType, lookInfo.panelType]).toEqual([1, 6])
  gameData.clearData()
  expect([lookInfo.lookType, lookInfo.panelType, ...flags(lookInfo)]).toEqual([0, 0, false, false, false])
})

test.each([
  [2, PanelTabType.rankTab, PanelTabType.rank, 1],
  [3, PanelTabType.rankTab, PanelTabType.rank, 3],
  [11, PanelTabType.rankTab, PanelTabType.rank, 11],
  [13, PanelTabType.sheJiaoGroup, PanelTabType.sheJiao_club, 2],
  [12],
])(
  "closing another player's window returns to the player list %s, if that list has a page",
  (panelType, ...place) => {
    const initTabs = vi.fn()
    Object.assign(facade.layerManager, { uiPanelContainer: { initTabs } })
    gameData.lookInfo.panelType = panelType
    gameData.lookInfo.openLastPanel()
    expect([initTabs.mock.calls, gameData.lookInfo.panelType]).toEqual([place.length > 0 ? [place] : [], 0])
  },
)

test.each([
  [{ level: 44 }, {}, '45级可加好友'],
  [{}, { level: 44 }, '对方未达到45级'],
  [{}, { userId: 5 }, '对方已是您的好友'],
  [{ level: 45 }, { vipLevel: 2 }, '成功发送好友邀请'],
  [{ level: 56 }, { vipLevel: 2 }, undefined],
])('a friend request by a player with %o to one with %o shows the tip %s', (own, other, tip) => {
  const tips = recordTips()
  const sendAddFriend = vi.fn()
  Object.assign(facade, { selfDataMessageSender: { sendAddFriend } })
  vi.spyOn(gameData.friendList, 'getFriend').mockImplementation(id => (id === 5 ? ({} as never) : undefined))
  Object.assign(gameData.selfPlayerInfo!, own)
  Object.assign(gameData.lookInfo.playerInfo, { userId: 9, level: 60, nick: '云', serverId: 301 }, other)
  gameData.lookInfo.addFriend()
  expect(tips).toEqual(tip ? [tip] : [])
  expect(sendAddFriend.mock.calls).toEqual(tip ? [] : [[301, '云', 0]])
})
