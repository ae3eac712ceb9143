import { beforeEach, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { fillTable } from '../../../tests/support/fillTable'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { filled } from '../../net/wire'
import { SelfPlayerInfo } from './SelfPlayerInfo'
import { StatInfo } from './StatInfo'

const NOW = 1_900_000_000
const PERSONAL_BOSS = 70102
const CULTIVATION = 50201
const TOWER = 50301

let stat: StatInfo

beforeEach(() => {
  makeRoots()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  gameData.serverTime.syncTime(NOW)
  stat = new StatInfo()
})

test("the next reward for staying online and its time are taken from the server's message", () => {
  const heard = recordEvents(stat, 'stat_online_update')
  stat.onlineAwardUpdate(bytes('0000000a 01 00000064 00000002 05 ff'))
  expect([stat.onlineAward_time, stat.onlineAward_items]).toEqual([10, [[100, 2, 5, 255]]])
  stat.onlineAwardUpdate(bytes('ffffffff 00'))
  expect([stat.onlineAward_time, stat.onlineAward_items, heard.length]).toEqual([-1, [], 2])
})

test.each([
  ['entries to a personal boss are restored three hours after the first entry', PERSONAL_BOSS, NOW + 10800],
  [
    'entries to the cultivation copy are restored half an hour after the first entry',
    CULTIVATION,
    NOW + 1800,
  ],
  ['an entry to any other copy does not set the time at which entries are restored', TOWER, 0],
])('%s', (_title, copyId, revertTime) => {
  stat.addCopyEnterCount(copyId, 1)
  gameData.serverTime.syncTime(NOW + 60)
  stat.addCopyEnterCount(copyId, 1)
  expect(stat.getCopyInfo(copyId)).toMatchObject({ currentEnterCount: 2, lastRevertTime: revertTime })
})

test('the list of copy counters does not change the number of resets', () => {
  stat.setCopyReset(TOWER, 2)
  stat.initCopyList(bytes('00000001 0000c47d 00000001 00000002 00000003 00000004'))
  expect(stat.getCopyInfo(TOWER)).toMatchObject({
    currentEnterCount: 1,
    lastRevertTime: 2,
    maxMission: 3,
    todayMaxMission: 4,
    resetNum: 2,
  })
})

test('a limited shop item can be bought up to its limit, and only with the required level', () => {
  const limited = filled(ShopLimitTemplateInfo, { id: 1, shopType: 8, limitBuyCount: 2, needLevel: 10 })
  const plain = filled(ShopTemplateInfo, { id: 2, shopType: 8 })
  fillTable(gameData.allTemplates.shopTemplateList, [limited, plain])
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.level = 10
  expect([stat.addShopItem(1, 1), stat.addShopItem(2, 1)]).toEqual([true, true])
  const [item, other] = [stat.getShopItem(1)!, stat.getShopItem(2)!]
  const heard = recordEvents(item, 'stat_shopItem_update')
  expect([item.canBuy(), other.canBuy()]).toEqual([true, false])
  expect([stat.addShopItem(1, 1), heard.length]).toEqual([false, 0])
  gameData.selfPlayerInfo.level = 9
  expect(item.canBuy()).toBe(false)
  gameData.selfPlayerInfo.level = 10
  stat.addShopItem(1, 2)
  expect([item.canBuy(), heard.length]).toEqual([false, 1])
})

test('claimed rewards, return gifts and copy counters are kept until the player logs out', () => {
  stat.getVipAwardInfo(bytes('02 0001 0003'))
  stat.getVipAwardInfo(bytes('01 0004'))
  stat.getReturnGiftInfo(bytes('00000001 00000002 01 00'))
  expect([...stat.vipGetAwardList]).toEqual([1, 3, 4])
  expect(stat.returnGiftInfo).toMatchObject({ lastTimeOnLine: 1, backTime: 2, isLeftGetAward: 1 })
  stat.setCopyEnterCount(TOWER, 3, 4)
  stat.clearData()
  expect([stat.vipGetAwardList.size, stat.returnGiftInfo.backTime, stat.statCopyList.size]).toEqual([0, 0, 0])
})
