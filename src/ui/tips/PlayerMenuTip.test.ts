import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { recordAlerts } from '../../../tests/support/recordAlerts'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import type { ClubMessageSender } from '../../features/club/ClubMessageSender'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { FriendList } from '../../features/social/FriendList'
import type { MarryOathInfo } from '../../features/social/MarryOathInfo'
import { PlayerMenuTip } from './PlayerMenuTip'
import type { MenuTarget } from './playerActions'

const FRIEND = 7
const target = { userId: 9, serverId: 3, level: 50, vipLevel: 0, nick: '霞', job: 0 }
const LOOK = request(ProtocolCodes.LOOK_PLAYER, '00000000 00000009 0003')

let server: FakeServer
let quickTips: string[]
const club = {
  add() {},
  sendClubJobChange: vi.fn(),
  sendClubMasterChange: vi.fn(),
  sendClubMemberCick: vi.fn(),
}

beforeEach(async () => {
  server = FakeServer.connect()
  await loadInterface()
  facade.panels.add({ PlayerMenuTip })
  vi.clearAllMocks()
  quickTips = recordTips()
  Object.assign(facade.clubMessageSender, club satisfies Partial<ClubMessageSender>)
  const getFriend = (id: number) => (id === FRIEND ? {} : undefined)
  gameData.friendList = { getFriend, clearData() {} } as unknown as FriendList
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), {
    userId: 1,
    level: 60,
    vipLevel: 2,
    clubJob: 1,
  })
})

function open(type: number, values: Partial<MenuTarget> = {}, pos = { x: 0, y: 0 }) {
  facade.tipsManager.showPlayerMenuTip(type, { ...target, ...values }, pos)
  return facade.layerManager.panelLayer.children.at(-1)!
}

/** The numbers in the names of the menu's icons. */
const getIconNumbers = (menu: Node) =>
  menu.children
    .flatMap(item => item.children)
    .filter(node => node instanceof Sprite)
    .map(icon => icon.getSpriteFrame()!.name.replace(/\D/g, ''))
const press = (menu: Node, icon: string) => {
  const found = menu.children
    .flatMap(item => item.children)
    .find(node => node instanceof Sprite && node.getSpriteFrame()!.name.includes(`Icon${icon}.`))
  new Finger().press(found!)
}
const isOpen = () => facade.layerManager.panelLayer.children.length > 0

test.each<[string, number, Partial<MenuTarget>, number, string[], [number, number]]>([
  ['a player without any relation', 1, {}, 1, ['4', '7', '6', '10'], [220, 220]],
  ['a friend who is met in the world', 1, { userId: FRIEND }, 1, ['4', '7', '6', '8'], [220, 220]],
  ['a friend in the list of friends', 2, { userId: FRIEND }, 1, ['4', '7', '8'], [220, 220]],
  ['a club member, opened by the leader', 3, {}, 1, ['1', '3', '4'], [310, 130]],
  ['a club deputy, opened by the leader', 3, { job: 2 }, 1, ['2', '3', '4'], [310, 130]],
  ['a club member, opened by a deputy', 3, {}, 2, ['3', '4'], [220, 130]],
  ['the club leader, opened by a member', 3, { job: 1 }, 0, [], [200, 200]],
])('the menu of %s has the right icons', (_name, type, values, clubJob, expected, size) => {
  gameData.selfPlayerInfo!.clubJob = clubJob
  const menu = open(type, values)
  expect([getIconNumbers(menu), [menu.width, menu.height]]).toEqual([expected, size])
})

test('the menu of another player opens beside the finger and inside the window', () => {
  const { winWidth, winHeight } = gameData
  const menu = open(1, {}, { x: winWidth - 60, y: winHeight - 40 })
  expect(menu.getPosition()).toEqual({ x: winWidth - 220, y: winHeight - 220 })
})

test('icons in the menu of another player cannot be pressed below their required level', () => {
  gameData.selfPlayerInfo!.level = 44
  const menu = open(1)
  press(menu, '10')
  expect([server.takeRequests(), isOpen()]).toEqual([[], true])
  press(menu, '4')
  expect([server.takeRequests(), isOpen()]).toEqual([[LOOK], false])
})

describe('adding a friend', () => {
  const ADD = request(ProtocolCodes.FRIEND_UPDATE, '0003 00 "霞"')
  test.each([
    ['sends a request', {}, {}, [ADD], []],
    ['is refused if the other player has too low a level', { level: 44 }, {}, [], ['对方未达到45级']],
    [
      'is ignored if a newcomer asks a player with a higher VIP level',
      { vipLevel: 2 },
      { vipLevel: 1, level: 55 },
      [],
      ['成功发送好友邀请'],
    ],
    [
      'works with any VIP level once the player is no newcomer',
      { vipLevel: 2 },
      { vipLevel: 1, level: 56 },
      [ADD],
      [],
    ],
  ])('%s', (_name, values, self, requests, tips) => {
    Object.assign(gameData.selfPlayerInfo!, self)
    press(open(1, values), '10')
    expect([server.takeRequests(), quickTips, isOpen()]).toEqual([requests, tips, false])
  })
})

test('deleting a friend needs a confirmation, which works after the menu has closed', () => {
  const questions = recordAlerts()
  press(open(2, { userId: FRIEND }), '8')
  expect([questions.length, isOpen(), server.takeRequests()]).toEqual([1, true, []])
  facade.tipsManager.hide()
  questions[0]![5]!.call(questions[0]![4])
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.FRIEND_DELETE, '00000000 00000007')])
  gameData.marryOathInfo = { marryId: FRIEND, clearData() {} } as unknown as MarryOathInfo
  press(open(2, { userId: FRIEND }), '8')
  expect([quickTips, questions.length, isOpen()]).toEqual([['不能删除仙侣'], 1, false])
})

test('a club action in the player menu depends on the club jobs at the time of the click', () => {
  press(open(3), '1')
  expect(club.sendClubJobChange.mock.calls).toEqual([[9, 2]])
  const menu = open(3, { job: 2 })
  gameData.selfPlayerInfo!.clubJob = 2
  press(menu, '3')
  expect(club.sendClubMemberCick).not.toHaveBeenCalled()
})
