import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { fillTable } from '../../../tests/support/fillTable'
import { recordTips } from '../../../tests/support/recordTips'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { filled } from '../../net/wire'
import { ItemTemplateInfo } from './ItemTemplateInfo'
import { ShopEquipTemplateInfo, ShopLimitTemplateInfo, ShopTemplateList } from './ShopTemplateList'

const DAY = 86400
/** A Sunday noon, wherever the test runs. */
const NOW = new Date(2024, 0, 7, 12).getTime() / 1000

beforeEach(() => {
  makeRoots()
  gameData.serverTime.syncTime(NOW)
  gameData.openServerTime = NOW - 3.5 * DAY
})

/** Each row begins with the shop type and a flag for limited offers, which the equipment shop (9) does not have. */
const section = `00000005
  0001 00 00000001 0000000a 00000001 01 00000014 0000000a 02 01
  0001 00 00000002 0000000b 00000001 01 00000014 0000000a 02 00
  0001 01 00000003 0000000c 00000001 01 00000014 0000000a 02 01
    00000005 0032 0002 0004 0006 0007 00000000 7fffffff
  0009 00000004 0000000d 00000001 01 00000014 0000000a 02 01 "900,1,2,7,3"
  0003 00 00000005 0000000e 00000001 01 00000014 0000000a 02 01`

test('each shop row is read in the format that its start determines', () => {
  const items = [10, 13].map(templateId => filled(ItemTemplateInfo, { templateId, categoryId: 1001 }))
  fillTable(gameData.allTemplates.itemTemplateList, items)
  const shops = new ShopTemplateList()
  shops.init(bytes(section))
  shops.parse()
  const shown = shops.getShopTempListByType(shops.shopType_1)
  expect(shown.map(({ id }) => id)).toEqual([1, 3])
  expect(shown[1]).toMatchObject({
    isLimit: true,
    limitBuyCount: 5,
    needLevel: 50,
    needClubLevel: 2,
    beginDay: 4,
    endDay: 6,
    weekDay: 7,
    endDate: 0x7fffffff,
  })
  expect(shops.getShopItem(4)).toBeInstanceOf(ShopEquipTemplateInfo)
  expect(shops.getShopItem(4)).toMatchObject({ templateId: 900, count: 1, career: 2, strength: 7, stage: 3 })
  expect(
    [1, 4].map(id => shops.getShopItem(id)?.itemTemplateInfo),
    'the look',
  ).toEqual(items)
  expect(shops.getShopItem(5)).toMatchObject({ shopType: 3, templateId: 14, isShow: true })
  expect(shops.getZuanshiShopItemByTempId(11)?.id, 'what the shop hides can still be bought').toBe(2)
  expect(shops.getShopAllTempListByType(shops.shopType_1)).toHaveLength(3)
  expect(shops.getShopTempListByType(77)).toEqual([])
})

/** It is a Sunday and the fourth day of the server. */
test.each<[string, Partial<ShopLimitTemplateInfo>, boolean]>([
  ['always', {}, true],
  ['from this second on', { beginDate: NOW }, true],
  ['from the next second on', { beginDate: NOW + 1 }, false],
  ['until this second', { endDate: NOW }, true],
  ['until the previous second', { endDate: NOW - 1 }, false],
  ['from today on', { beginDay: 4, endDay: 5 }, true],
  ['until today', { beginDay: 2, endDay: 4 }, false],
  ['on Sundays', { weekDay: 7 }, true],
  ['on Mondays', { weekDay: 1 }, false],
])('an offer is shown only while it is valid: %s', (_case, values, isShown) => {
  const offer = filled(ShopLimitTemplateInfo, { endDate: NOW + DAY, ...values })
  expect(offer.getCanShow()).toBe(isShown)
})

test('a player whose level is too low cannot buy an offer and sees the required level', () => {
  const tips = recordTips()
  gameData.selfPlayerInfo = filled(SelfPlayerInfo, { level: 49 })
  const offer = filled(ShopLimitTemplateInfo, { needLevel: 50 })
  expect(offer.getCanBuy()).toBe(false)
  expect(tips).toEqual([])
  expect(offer.getCanBuy(true)).toBe(false)
  expect(tips).toEqual(['达到50级可购买'])
  gameData.selfPlayerInfo.level = 50
  expect(offer.getCanBuy(true)).toBe(true)
})
