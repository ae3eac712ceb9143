import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { seedRows, soilRows } from '../../../sandbox/content/templates/home/garden'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { filled } from '../../net/wire'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'
import { HomeFriendInfo } from './HomeFriendInfo'
import type { HomeInfo } from './HomeInfo'

const NOW = 10_000_000
const THREE_HOURS = 10_800
const DAY = 86_400

const [row] = seedRows
const seed = [...row!.qualityList.values()][0]!
const ripe = { seedId: seed.id, seedTime: NOW - seed.ripeTime, waterTime: 0 }
const growing = { ...ripe, seedTime: ripe.seedTime + 1 }
const dry = { ...growing, waterTime: NOW - row!.waterTime - 1 }
const wet = { ...growing, waterTime: NOW - row!.waterTime }

let home: HomeInfo

beforeAll(() => {
  makeRoots()
  fillAllTables()
})

beforeEach(() => {
  vi.spyOn(gameData.serverTime, 'getSystemTimeSec').mockReturnValue(NOW)
  gameData.openServerTime = NOW - DAY
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 60 })
  home = gameData.homeInfo
  home.clearData()
  // A garden in which there is nothing to do.
  Object.assign(home, { ...wet, homeExp: 0, feedNum: 0, caressTime: NOW, landQuality: soilRows.length })
})

const listActions = (garden: HomeFriendInfo) => {
  const actions = [
    garden.getCanWater() && 'water',
    garden.getCanSteal() && 'steal',
    garden.getCanFeed() && 'feed',
  ]
  return actions.filter(Boolean).join(' and ') || 'do nothing'
}
const fedUp = { helpCaressNum: 50, helpFeed: 50 }

test.each<[Partial<HomeFriendInfo>, Partial<HomeInfo>, actions: string, hasRedDot: boolean]>([
  [{}, {}, 'feed', true],
  [dry, fedUp, 'water', true],
  [wet, fedUp, 'do nothing', false],
  [dry, { ...fedUp, helpCount: 50 }, 'water', false],
  [{ ...dry, ...ripe }, fedUp, 'steal', true],
  [{ ...ripe, stealCount: 10 }, fedUp, 'do nothing', false],
  [ripe, { ...fedUp, stealList: new Map([[9, NOW - THREE_HOURS]]) }, 'do nothing', false],
  [ripe, { ...fedUp, stealList: new Map([[9, NOW - THREE_HOURS - 1]]) }, 'steal', true],
  [ripe, { ...fedUp, stealCount: 50 }, 'steal', false],
  [{ ...ripe, seedId: 4 }, fedUp, 'do nothing', false],
  [{}, { caressList: new Set([9]) }, 'do nothing', false],
  [{ caressNum: 20 }, { helpCaressNum: 50 }, 'feed', true],
  [{ caressNum: 20, ohterHelpFeedCount: 20 }, {}, 'do nothing', false],
  [{ caressNum: 20 }, { helpFeedList: new Set([9]) }, 'do nothing', false],
])(
  'in a friend’s garden with %o, a player with %o can %s; red dot: %s',
  (friend, own, actions, hasRedDot) => {
    Object.assign(home, own)
    const garden = filled(HomeFriendInfo, { userId: 9, ...friend })
    expect([listActions(garden), garden.getTipWeight() > 0]).toEqual([actions, hasRedDot])
  },
)

test.each<[Partial<HomeInfo>, boolean]>([
  [{}, false],
  [ripe, true],
  [dry, true],
  [{ seedId: 0 }, true],
  [{ seedId: 0, plantCount: 3 }, false],
  [{ homeExp: -1, ...ripe }, false],
  // Days are counted from the opening of the server, which was exactly one day ago.
  [{ caressTime: NOW - 1 }, true],
  [{ caressNum: 20 }, false],
  [{ caressNum: 20, homeLevel: 2 }, true],
  [{ caressNum: 20, homeLevel: 2, huntType: 1, huntTime: NOW + 1 }, false],
  [{ caressNum: 20, homeLevel: 2, huntType: 1, huntTime: NOW }, true],
  [{ caressNum: 20, homeLevel: 2, huntCount: 3 }, false],
  [{ landQuality: 1, homeLevel: 3, itemList: costs(1) }, false],
  [{ landQuality: 1, homeLevel: 4, itemList: costs(1) }, true],
  [{ landQuality: 1, homeLevel: 4, itemList: costs(0.9) }, false],
])('the red dot of the garden with %o is shown: %s', (own, isWaiting) => {
  Object.assign(home, own)
  expect(home.getHomeTip()).toBe(isWaiting)
  gameData.selfPlayerInfo!.level = 59
  expect(home.getHomeTip()).toBe(false)
})

/** A part of the materials that the first upgrade of the soil costs. */
function costs(part: number) {
  return new Map(soilRows[0]!.metarialList.map(([id = 0, count = 0]) => [id, Math.floor(count * part)]))
}

test('gardens with the most to do come first, then those with more experience', () => {
  const homes: Partial<HomeFriendInfo>[] = [
    { userId: 1, homeExp: 5 },
    { userId: 2, homeExp: 7 },
    { userId: 3, ...ripe },
    { userId: 4, caressNum: 20, ohterHelpFeedCount: 20, homeExp: 9 },
  ]
  for (const each of homes) home.friendInfoTab.set(each.userId!, filled(HomeFriendInfo, each))
  home.friendInfoSort()
  expect([home.friendInfoList, home.getFriendTip()]).toEqual([[3, 2, 1, 4], true])
})

test('alchemy needs ten pieces of a material', () => {
  const held = vi.spyOn(gameData.itemInfoList, 'getCountByTempId')
  const [material] = gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_LIST
  const results = [9, 10].map(count => {
    held.mockReturnValue(count)
    return home.hasEnoughForAlchemy(material!)
  })
  held.mockRestore()
  expect(results).toEqual([false, true])
})
