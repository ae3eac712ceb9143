import { beforeEach, describe, expect, test, vi } from 'vitest'
import { companionEquipId, equipId, gemId, items } from '../../../sandbox/content/ids'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import { ItemInfo } from './ItemInfo'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const WORN = 4
const EQUIPMENT = 2
const MATERIALS = 3
const COPPER = 2
/** A piece of mount equipment. Its stars are kept in `quality`, its quality in `qhLevel`. */
const SADDLE = companionEquipId('mount', 1)

let server: FakeServer
let lastId = 0

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  fillAllTables()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { level: 65, career: 1 })
  gameData.selfPlayerInfo.moneyInfo.list[COPPER] = 1_000_000
})

function hold(templateId: number, values: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(templateId)
  Object.assign(item, { id: ++lastId, count: 1, bagType: EQUIPMENT }, values)
  gameData.itemInfoList.addItem(item)
  return item
}

test('each request about the equipment is sent with its code and its fields', () => {
  const { weaponMessageSender: sender, accountMessageSender } = facade
  sender.sendEquipStrength(5)
  sender.sendStoneUp(1, 3, [[7, 2]])
  sender.sendPotUpdate([[8, 1]], [[9, 4]])
  sender.sendPotUpdate([])
  sender.sendWeaponSoulUp(7)
  sender.sendWeaponGodUse(0)
  sender.sendWeaponGadUp(2)
  accountMessageSender.sendXiLianMaterial(6, 4)
  accountMessageSender.sendChooseXilian(2)
  const id = (value: number) => `00000000 ${value.toString(16).padStart(8, '0')}`
  expect(server.takeRequests()).toEqual([
    request(codes.ITEM_STRENGTH, `${id(5)} ${id(0)} ${id(0)}`),
    request(codes.WEAPON_STONE_UP, `01 03 0001 ${id(7)} 0002`),
    request(codes.WEAPON_POT_UPDATE, `0002 ${id(8)} 0001 ${id(9)} 0004`),
    request(codes.WEAPON_POT_UPDATE, '0000'),
    request(codes.WEAPON_SOUL_UP, '07'),
    request(codes.WEAPON_GOD_USE, '00'),
    request(codes.WEAPON_GOD_UP, '02'),
    request(codes.ITEM_XILIAN, `${id(6)} 04`),
    request(codes.ITEM_XILIAN_CHOOSE, '02'),
  ])
})

test("equipment upgrades are taken from the server's messages and cleared at logout", () => {
  const { furnaceInfo } = gameData
  const tips = recordTips()
  const drawn = recordEvents(furnaceInfo, 'weapon_xilianResult')
  server.send(codes.WEAPON_GOD_INFO, '02 01 0003 00 02 0001 01')
  server.send(codes.WEAPON_STONE_INFO, '01 01 01 03 0000000000000096')
  server.send(codes.WEAPON_STONE_INFO, '01 02 01 04 0000000000000005')
  server.send(codes.WEAPON_SOUL_INFO, '0009')
  server.send(codes.WEAPON_POT_UPDATE, '0000015e 0004')
  server.send(codes.ITEM_XILIAN, '03')
  server.send(codes.WEAPON_GOD_LIVE, '02')
  const told = () => [
    furnaceInfo.getUseGodWeaponType(),
    furnaceInfo.getGodWeaponInfoByType(1)?.level,
    furnaceInfo.getStoneExpByType(1, 3),
    furnaceInfo.getStoneExpByType(2, 4),
    furnaceInfo.weaponSoulLevel,
    furnaceInfo.weaponPotExp,
    furnaceInfo.weaponPotLevel,
  ]
  expect(told()).toEqual([2, 3, 150, 5, 9, 350, 4])
  expect([drawn, tips]).toEqual([[['weapon_xilianResult', 3]], ['火云刀神兵激活成功']])
  // No god weapon is in use any more, but their levels stay.
  server.send(codes.WEAPON_GOD_INFO, '02 01 0003 00 02 0001 00')
  expect(told().slice(0, 2)).toEqual([-1, 3])
  gameData.clearData()
  expect(told()).toEqual([-1, undefined, 0, 0, 0, 0, 0])
})

describe('the furnace', () => {
  const listSmeltable = () =>
    gameData.furnaceInfo.getPotEquipList().map(({ list, count, experience }) => ({ list, count, experience }))
  const nothing = { list: [], count: 0, experience: 0 }

  test('lists pieces worse than the worn one and equal ones separately, and none for an empty slot', () => {
    hold(items.jadeSword, { bagType: WORN })
    const worse = hold(items.ironSword)
    const equal = hold(items.jadeSword)
    hold(items.flameSword)
    hold(equipId(CategoryType.SHOES, 1))
    expect(listSmeltable()).toEqual([
      { list: [[worse.id, 1]], count: 1, experience: 5 },
      { list: [[equal.id, 1]], count: 1, experience: 25 },
    ])
  })

  test('leaves the player the best piece of mount equipment for each number of stars', () => {
    const first = hold(SADDLE, { quality: 5, qhLevel: 1 })
    const best = hold(SADDLE, { quality: 5, qhLevel: 2, count: 3 })
    const equal = hold(SADDLE, { quality: 5, qhLevel: 2 })
    hold(SADDLE, { quality: 8, qhLevel: 0 })
    const [worse, equalGroup] = listSmeltable()
    expect(worse!.list).toEqual([
      [first.id, 1],
      [equal.id, 1],
      [best.id, 2],
    ])
    expect([worse!.experience, equalGroup]).toEqual([4 * 50, nothing])
  })
})

describe('strengthening', () => {
  const canStrengthen = () => gameData.furnaceInfo.checkQHByCategoryType(CategoryType.WEAPON)

  test('needs a worn piece below the highest level, copper, and enough stones in all stacks together', () => {
    hold(items.strengthStone, { bagType: MATERIALS })
    expect(canStrengthen()).toBe(false)
    const worn = hold(items.jadeSword, { bagType: WORN, qhLevel: 2 })
    expect(canStrengthen()).toBe(false)
    hold(items.strengthStone, { bagType: MATERIALS })
    expect([canStrengthen(), gameData.furnaceInfo.checkBodyCanQh()]).toEqual([true, true])
    gameData.selfPlayerInfo!.moneyInfo.list[COPPER] = 0
    expect(canStrengthen()).toBe(false)
    gameData.selfPlayerInfo!.moneyInfo.list[COPPER] = 1e9
    worn.qhLevel = 30
    expect(canStrengthen()).toBe(false)
  })
})

test('upgrading a gem takes the first stack of each material, and no more than is needed', () => {
  const { furnaceInfo } = gameData
  const small = hold(gemId(1, 1), { bagType: MATERIALS, count: 1 })
  hold(gemId(1, 1), { bagType: MATERIALS, count: 50 })
  const middle = hold(gemId(1, 2), { bagType: MATERIALS, count: 5 })
  // The second level begins at 60 experience. The two materials give 10 and 40.
  expect(furnaceInfo.findStoneMaterials(1, 20)).toEqual({
    missing: 40,
    materials: [
      [small.id, 1],
      [middle.id, 1],
    ],
    gain: 50,
  })
  expect(furnaceInfo.checkStoneByTypeAndExp(1, 20)).toBe(true)
  expect(furnaceInfo.checkStoneByTypeAndExp(1, 1000)).toBe(false)
  expect(furnaceInfo.findStoneMaterials(1, 1e9)).toEqual({ missing: 0, materials: [], gain: 0 })
  expect(furnaceInfo.checkEquipStoneByCategoryType(CategoryType.WEAPON)).toBe(false)
  hold(items.jadeSword, { bagType: WORN })
  expect(furnaceInfo.checkEquipStoneByCategoryType(CategoryType.WEAPON)).toBe(true)
  gameData.selfPlayerInfo!.level = 47
  expect(furnaceInfo.checkEquipStoneByCategoryType(CategoryType.WEAPON)).toBe(false)
})
