import { beforeEach, expect, test, vi } from 'vitest'
import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import { LieMoTemplateInfo } from '../../../src/data/templates/LieMoTemplateList'
import { activateOutfitRequest, wearRequest } from '../../../src/features/growth/FashionMessageSender'
import { lookCompareReply, lookReply, lookRequest } from '../../../src/features/player/lookMessages'
import * as weapon from '../../../src/features/player/weaponMessages'
import { NOON } from '../../../tests/support/noon'
import { equipId, fashions, gemId, items } from '../../content/ids'
import { Clock } from '../Clock'
import { equipmentOf } from '../equipment'
import { Guest } from '../Guest'
import type { HeldItem } from '../Inventory'
import { addMoney, countMoney, findMoneyOfItem } from '../money'
import { rollProperties } from '../rolls'
import { findItemRow, rowsOf } from '../rows'
import { World } from '../World'

const { bagType_bagEquip: EQUIPMENT, bagType_equip: WORN, style_fashion_cloth: CLOTH } = CommonStaticType
const SHOES = equipId(CategoryType.SHOES, 1)

let world: World
let guest: Guest

beforeEach(() => {
  world = new World(new Clock(NOON))
  guest = new Guest(world, world.addRole('甲', 301, '甲', 1, 65))
  guest.heard.length = 0
})

const inventory = () => guest.role.inventory
const sword = () => inventory().findWorn(CategoryType.WEAPON)!
const told = () => guest.heard.splice(0).map(({ code }) => code)
const held = (templateId: number) =>
  inventory()
    .listAll()
    .find(item => item.templateId === templateId)!

const use = (templateId: number, count = 1) =>
  guest.ask(codes.ITEM_USE, out => {
    out.writeNumber(held(templateId).id)
    out.writeByte(0)
    out.writeInt(count)
  })

test('using an item always has an effect, or the player is told that it has none', () => {
  const dead = rowsOf(ItemTemplateInfo).filter(({ templateId, categoryId, triggers }) => {
    if (CategoryType.isEquip(categoryId) || triggers.length > 0) return false
    inventory().add([[templateId, 1]])
    const count = inventory().count(templateId)
    use(templateId)
    return told().every(code => code === codes.ITEM_PLACE_UPDATE) && inventory().count(templateId) === count
  })
  expect(dead.map(({ name }) => name)).toEqual([])
})

test('an item without any other use can be sold', () => {
  const wanted: readonly number[] = [items.experience, items.palaceKey, items.palaceGoldKey]
  const exchanged = rowsOf(LieMoTemplateInfo).flatMap(({ materialList }) => materialList.map(([id]) => id))
  const worthless = rowsOf(ItemTemplateInfo).filter(({ templateId, triggers, sellPrice }) => {
    const isOfUse =
      triggers.length > 0 || world.useHandlerByItem.has(templateId) || findMoneyOfItem(templateId)
    return !isOfUse && sellPrice === 0 && ![...wanted, ...exchanged].includes(templateId)
  })
  expect(worthless.map(({ name }) => name)).toEqual([])
})

test('a wounded player uses up only one potion at a time, and a player with full HP none', () => {
  const { hero } = guest.player
  const left = () => inventory().count(items.healingPotion)
  use(items.healingPotion, 10)
  expect(left()).toBe(10)
  hero.hp = 1
  use(items.healingPotion, 10)
  expect([left(), hero.hp]).toEqual([9, hero.maxHp])
})

test('each re-roll stone adds a star to the property with the fewest stars, until all have five', () => {
  const lines = sword().rollPropertys.map(({ property }) => property)
  const before = lines.map(line => line.getClone())
  const stars = () => lines.map(({ star }) => star)
  const missing = stars().reduce((sum, star) => sum + 5 - star, 0)
  const poorest = Math.min(...stars())
  inventory().add([[items.rerollStone, missing + 5]])
  const { combat } = guest.role.self
  use(items.rerollStone)
  expect(stars().filter(star => star === poorest)).toHaveLength(
    before.filter(({ star }) => star === poorest).length - 1,
  )
  expect(guest.role.self.combat).toBeGreaterThan(combat)
  for (const _ of [1, 2]) use(items.rerollStone, inventory().count(items.rerollStone))
  expect(inventory().count(items.rerollStone)).toBe(5)
  expect(lines.map(({ star, value }) => [star, value])).toEqual(
    before.map(({ star, value }) => [5, (5 * value) / star]),
  )
})

test.each([
  [1, items.flameSword],
  [2, items.phoenixFan],
])('the chest of the world bosses has the best weapon for the career %i', (career, weapon) => {
  guest = new Guest(world, world.addRole('乙', 301, '乙', career, 65))
  inventory().add([[items.gearBox, 2]])
  use(items.gearBox, 2)
  const found = inventory()
    .listBag(EQUIPMENT)
    .map(({ templateId }) => templateId)
    .filter(id => id !== SHOES)
  expect(found.sort()).toEqual(
    [weapon, weapon, equipId(CategoryType.CLOTH, 3), equipId(CategoryType.CLOTH, 3)].sort(),
  )
})

test('strengthening costs stones and copper, and counts for tasks', () => {
  const actions = vi.fn()
  world.actionDone.listen((_, action, id) => actions(action, id))
  const strengthen = () => {
    guest.post(weapon.strengthenRequest, { itemId: sword().id, stoneId: 0, perfectId: 0 })
    return guest.heard.at(-1)!.code === codes.ITEM_STRENGTH && guest.hear(weapon.strengthenReply)[0].isDone
  }
  expect([strengthen(), sword().qhLevel]).toEqual([false, 0])
  guest.heard.length = 0
  inventory().add([[items.strengthStone, 1]])
  const { combat } = guest.role.self
  expect([strengthen(), sword().qhLevel]).toEqual([true, 1])
  expect(told().slice(0, 4)).toEqual([
    codes.MONEY_UPDATE,
    codes.ITEM_PLACE_UPDATE,
    codes.ITEM_PLACE_UPDATE,
    codes.UPDATE_USER_INFO,
  ])
  expect(guest.role.self.combat).toBeGreaterThan(combat)
  expect(actions.mock.calls).toEqual([['strengthen', CategoryType.WEAPON]])
  // Pieces in the bag cannot be strengthened.
  inventory().add([[items.strengthStone, 9]])
  guest.post(weapon.strengthenRequest, { itemId: held(SHOES).id, stoneId: 0, perfectId: 0 })
  expect(held(SHOES).qhLevel).toBe(0)
})

test('a gem uses up no more material than its next level needs', () => {
  inventory().add([
    [gemId(1, 1), 50],
    [gemId(2, 1), 50],
  ])
  const feed = (kind: number, count: number) =>
    guest.post(weapon.upgradeGemRequest, {
      categoryId: CategoryType.WEAPON,
      stoneType: 1,
      materials: Array(2).fill({ id: held(gemId(kind, 1)).id, count }),
    })
  // The levels of this gem begin at 20 and 60 experience.
  feed(1, 50)
  feed(1, 50)
  feed(2, 50)
  expect([inventory().count(gemId(1, 1)), inventory().count(gemId(2, 1))]).toEqual([44, 50])
  expect(equipmentOf(guest.role).getGemExp(CategoryType.WEAPON, 1)).toBe(60)
  feed(1, -5)
  expect(inventory().count(gemId(1, 1))).toBe(44)
})

test('levels of the weapon soul cost copper, and no request can go beyond a round of seven', () => {
  const { role } = guest
  const raise = (levels: number) => {
    guest.post(weapon.upgradeWeaponSoulRequest, { levels })
    return equipmentOf(role).soulLevel
  }
  expect([raise(7), raise(1), raise(-1)]).toEqual([0, 1, 1])
  addMoney(role, 'copper', 1e6)
  expect([raise(7), raise(6)]).toEqual([1, 7])
  equipmentOf(role).soulLevel = 420
  expect(raise(1)).toBe(420)
})

test('the furnace smelts pieces of the equipment bag, each of them once', () => {
  const [shoes, potion] = [held(SHOES), held(items.healingPotion)]
  const pieces = [shoes, shoes, sword(), potion].map(({ id }) => ({ id, count: 1 }))
  guest.post(weapon.smeltRequest, { pieces })
  expect(guest.hear(weapon.furnaceReply)).toEqual([{ exp: 5, level: 0 }])
  expect(inventory().listBag(EQUIPMENT)).toEqual([])
  expect([sword().count, potion.count]).toEqual([1, 10])
})

test('every piece has rolled properties, and merging two pieces keeps the better property in each slot', () => {
  for (let id = 1; id < 60; id++) {
    const rolls = rollProperties(findItemRow(items.jadeSword)!, id)
    expect(rolls.length).toBeGreaterThanOrEqual(3)
    expect(rolls.every(({ slot, property }) => slot >= 1 && slot <= 5 && property.value > 0)).toBe(true)
  }
  const linesOf = ({ rollPropertys }: HeldItem) =>
    rollPropertys.map(
      ({ slot, property: { id, value } }) => [slot, PropertyType.getFight(id, value)] as const,
    )
  const melt = (templateId: number, level: number) => {
    inventory().add([[templateId, 1, level]])
    const better = held(templateId)
    const best = new Map(linesOf(sword()))
    for (const [slot, worth] of linesOf(better)) best.set(slot, Math.max(worth, best.get(slot) ?? 0))
    guest.ask(codes.ITEM_EQUIP_FUSION, out => out.writeNumber(better.id))
    expect(sword().templateId).toBe(templateId)
    expect(linesOf(sword())).toEqual([...best].sort(([one], [other]) => one - other))
    return sword().qhLevel
  }
  expect([melt(items.jadeSword, 5), melt(items.flameSword, 2)]).toEqual([5, 5])
})

test('ten diamonds undo a re-roll, and logging out accepts it', () => {
  const { role } = guest
  const before = sword().rollPropertys
  const wash = () => {
    inventory().add([[items.ironSword, 1]])
    const material = inventory()
      .listBag(EQUIPMENT)
      .find(({ templateId }) => templateId === items.ironSword)!
    guest.post(weapon.rerollRequest, { materialId: material.id, slot: before[0].slot })
  }
  wash()
  // Neither the piece nor the player's combat power reveals the new property.
  expect(told()).toEqual([codes.ITEM_PLACE_UPDATE, codes.ITEM_XILIAN])
  addMoney(role, 'diamonds', 9)
  guest.post(weapon.rerollChoiceRequest, { choice: 2 })
  expect(countMoney(role, 'diamonds')).toBe(9)
  addMoney(role, 'boundDiamonds', 1)
  guest.post(weapon.rerollChoiceRequest, { choice: 2 })
  guest.post(weapon.rerollChoiceRequest, { choice: 1 })
  expect([countMoney(role, 'anyDiamonds'), sword().rollPropertys]).toEqual([0, before])
  wash()
  guest.leave()
  expect(sword().rollPropertys).not.toEqual(before)
})

test('clothes are activated with material, and only worn by a player who owns them', () => {
  const wear = (templateId: number, operator = 1) => {
    guest.post(wearRequest, { templateId, starCount: 0, advanceType: 0, fashionType: CLOTH, operator })
    return guest.role.self.styles[CLOTH] ?? 0
  }
  const activate = (templateId: number, type: number = CLOTH) =>
    guest.post(activateOutfitRequest, { templateId, type })
  expect(wear(fashions.jadeRobe)).toBe(0)
  inventory().add([[items.fashionTrim, 12]])
  activate(fashions.jadeRobe)
  activate(fashions.jadeRobe)
  activate(fashions.jadeDress)
  expect(inventory().count(items.fashionTrim)).toBe(7)
  expect([wear(fashions.jadeRobe), wear(fashions.jadeRobe, 2)]).toEqual([fashions.jadeRobe, 0])
})

test('a player can look at the equipment and companions of players and bots who are online', () => {
  const look = (userId: number) => guest.post(lookRequest, { userId, serverId: 301 })
  const [bot] = world.bots
  look(bot.id)
  expect(told()).toEqual([codes.LOOK_PLAYER, codes.LOOK_PLAYER_FASHION, codes.LOOK_PLAYER_COMPARE])
  look(bot.id)
  const [player] = guest.hear(lookReply)
  expect(player.equipment).toHaveLength(bot.role.inventory.listBag(WORN).length)
  expect(guest.hear(lookCompareReply)[0]).toMatchObject({ wuHunLevel: 0, xinFa: { level: 0 } })
  guest.heard.length = 0
  look(world.addRole('乙', 301, '乙', 1).id)
  look(123456)
  expect(told()).toEqual([codes.LOOK_PLAYER_ERROR, codes.LOOK_PLAYER_ERROR])
})
