import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer } from '../../../tests/support/FakeServer'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { gameData } from '../../core/roots'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'

let server: FakeServer
let tips: string[]

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  tips = recordTips()
})

const id = (value: number) => value.toString(16).padStart(16, '0')
const int = (value: number) => value.toString(16).padStart(8, '0')

/** The message about the player's garden: one material in the store, one theft, one stroked egg and one fed pet. */
const home = (experience: number, growth: number) =>
  `0005 ${int(experience)} 0006 02 00000064 000000c8 00000007
   01 00022355 0000000a 01 ${id(9)} ${id(1000)} 01 02 03 00000300 04 05 01 ${id(9)}
   06 ${int(growth)} 07 01 ${id(8)} 09 01 00000400 02`

const friend = (userId: number, level: string) =>
  `${id(userId)} "宁采" 02 ${level} 04 01 00000064 00000007 000000c8 000000c9 03 000000ca 14 02 0000000b 05 06`

test('the player’s garden is read from its message, and gained experience is shown', () => {
  const heard = recordEvents(gameData.homeInfo, 'home_infoUpdate')
  server.send(codes.HOME_INFO, home(50, 60))
  expect(gameData.homeInfo).toMatchObject({
    homeLevel: 5,
    homeExp: 50,
    seedId: 7,
    plantCount: 1,
    helpCaressNum: 5,
    feedNum: 60,
    huntType: 1,
    huntCount: 2,
    itemList: new Map([[140117, 10]]),
    stealList: new Map([[9, 1000]]),
    caressList: new Set([9]),
    helpFeedList: new Set([8]),
  })
  expect(tips).toEqual([])
  server.send(codes.HOME_INFO, home(55, 61))
  expect(tips).toEqual(['增加仙园经验5', '增加灵宠成长经验1'])
  gameData.homeInfo.clearData()
  server.send(codes.HOME_INFO, home(90, 90))
  expect([tips.length, heard.length]).toEqual([2, 3])
})

test('several updates of other gardens cause one event, and reach the views that are open', () => {
  const { homeInfo } = gameData
  const heard = recordEvents(homeInfo, 'home_friendInfoUpdate')
  server.send(codes.HOME_PERSON_INFO, `02 ${friend(9, '03')} ${friend(10, '03')}`)
  const shown = homeInfo.friendInfoTab.get(9)
  server.send(codes.HOME_PERSON_INFO, `01 ${friend(9, '04')}`)
  server.send(codes.HOME_FRIEND_DELETE, id(10))
  expect([shown?.homeLevel, [...homeInfo.friendInfoTab.keys()], heard.length]).toEqual([4, [9], 0])
  runFrames(60)
  expect(heard).toHaveLength(1)
  homeInfo.clearClubFriendInfo()
  expect(homeInfo.friendInfoTab.size).toBe(0)
  homeInfo.clearData()
  runFrames(60)
  expect(heard).toHaveLength(1)
})

test('a garden reward is read with its items', () => {
  server.send(codes.HOME_LIANDAN_REWARD, '00 02 00000064 01 00000005 00000003')
  expect(gameData.homeInfo).toMatchObject({
    awardType: 2,
    addExp: 100,
    liandanRewardList: [{ templateId: 5, count: 3 }],
  })
})
