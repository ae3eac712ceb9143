import { expect, test } from 'vitest'
import { items, maps, skills } from '../../sandbox/content/ids'
import { descriptions } from '../../sandbox/content/texts/describe'
import '../../sandbox/content/texts/explanations'
import { Clock } from '../../sandbox/server/Clock'
import { ladderOf } from '../../sandbox/server/features/duels'
import { Guest } from '../../sandbox/server/Guest'
import type { Gift } from '../../sandbox/server/Inventory'
import { lettersOf } from '../../sandbox/server/letters'
import { addMoney, findMoneyOfItem, moneyOfType } from '../../sandbox/server/money'
import { deliverProduct } from '../../sandbox/server/payments'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { updateStrength } from '../../sandbox/server/strength'
import { World } from '../../sandbox/server/World'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { duelReply, duelRequest } from '../../src/features/events/eventMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { vipAwardRequest } from '../../src/login/AccountMessageSender'
import { Buyer, type Goods } from '../support/Buyer'
import { NOON } from '../support/noon'

const DAYS = 7
const DAY = 86400
/** The `payType` of prices in diamonds, and the items that are worth a diamond each. */
const IN_DIAMONDS = 1
const DIAMOND_ITEMS: readonly number[] = [items.diamond, items.boundDiamond]
/** The last rank on the duel ladder. */
const LAST_DUEL_RANK = 2000

/** Reads a text such as "60钻石，强化石×20". */
function readGoods(text: string): Goods {
  const found = text.matchAll(/(\d+)钻石|([^\s，、。\d×]+)×(\d+)/g)
  return Object.fromEntries(
    [...found].map(([, diamonds, name, count]) => [name ?? '钻石', Number(diamonds ?? count)]),
  )
}

const nameGoods = (list: readonly Gift[]): Goods =>
  Object.fromEntries(list.map(([id = 0, count = 0]) => [findItemRow(id)!.name, count]))

test('each payment in yuan brings what its tile and its window promise', () => {
  const world = new World(new Clock(NOON))
  for (const row of rowsOf(PayTemplateInfo)) {
    const buyer = new Buyer(world)
    const buy = () => buyer.gainBy(() => deliverProduct(buyer.role, row))
    if (row.isGift) {
      const promised = readGoods(row.descript)
      const { 钻石: _, ...things } = promised
      expect.soft(buy(), `gift ${row.id}`).toEqual(promised)
      expect.soft([nameGoods(row.award), nameGoods(row.showAwardList)]).toEqual([things, things])
    } else if (row.isDiamonds) {
      expect.soft(readGoods(row.unit)).toEqual({ 钻石: row.count })
      expect.soft(buy()).toEqual({ 钻石: row.count + row.first_yuanbao })
      expect.soft(buy()).toEqual({ 钻石: row.count + row.gift_yuanbao })
      expect.soft(row.gift_yuanbao, `again ${row.unit}`).toBeGreaterThan(0)
    }
  }
})

test('the refund for payments on the first day is as high as its window says', () => {
  const world = new World(new Clock(NOON))
  world.calendar.setServerDay(1)
  const buyer = new Buyer(world)
  const pack = rowsOf(PayTemplateInfo).find(({ price }) => price === 98)!
  deliverProduct(buyer.role, pack)
  world.calendar.skipTo(world.clock.seconds + DAY)
  const [, yuan, diamonds] = descriptions
    .get('10074')!
    .match(/每充(\d+)元返还(\d+)钻石/)!
    .map(Number)
  const back = [items.diamond, (pack.price / yuan!) * diamonds!]
  expect(lettersOf(buyer.role).map(({ gifts }) => gifts)).toContainEqual([back])
})

test('every shop sells the shown items for the shown price', () => {
  const world = new World(new Clock(NOON))
  const rows = new Set(rowsOf(ShopTemplateInfo))
  for (let day = 1; day <= DAYS; day++) {
    for (const row of rows) {
      if (row instanceof ShopLimitTemplateInfo && ![0, world.calendar.weekDay()].includes(row.weekDay))
        continue
      rows.delete(row)
      const buyer = new Buyer(world, world.addRole(`${row.id}`, 301, `买家${row.id}`, 1, 100))
      const money = moneyOfType(row.payType)
      addMoney(buyer.role, money, row.price)
      const gain = buyer.gainBy(() => buyer.post(buyRequest, { shopItemId: row.id, count: 1 }))
      const price = rowsOf(ItemTemplateInfo).find(({ templateId }) => findMoneyOfItem(templateId) === money)!
      expect.soft(gain, `goods ${row.id}`).toEqual(
        nameGoods([
          [row.templateId, row.amount],
          [price.templateId, -row.price],
        ]),
      )
      buyer.leave()
    }
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
  expect(rows.size).toBe(0)
})

const isOffer = ({ price, oldPrice }: ShopTemplateInfo) => price < oldPrice
/** The kind of money and the item. */
const wareOf = ({ payType, templateId }: ShopTemplateInfo) => `${payType} ${templateId}`
/** The usual price of an item, by the keys of `wareOf`. */
const usualPrices = new Map(
  rowsOf(ShopTemplateInfo)
    .filter(row => !isOffer(row))
    .map(row => [wareOf(row), row.price / row.amount]),
)

test('the old price beside an offer is the usual price of the item', () => {
  const offers = rowsOf(ShopTemplateInfo).filter(row => isOffer(row) && usualPrices.has(wareOf(row)))
  expect(offers.length).toBeGreaterThan(10)
  expect(offers.filter(row => usualPrices.get(wareOf(row)) !== row.oldPrice).map(({ id }) => id)).toEqual([])
})

test('all offers of a day ask the same price for the same item', () => {
  for (let day = 1; day <= DAYS; day++) {
    const offers = rowsOf(ShopLimitTemplateInfo).filter(row => isOffer(row) && [0, day].includes(row.weekDay))
    expect(offers.length).toBeGreaterThan(4)
    const differs = (row: ShopTemplateInfo) =>
      offers.some(other => wareOf(other) === wareOf(row) && other.price !== row.price)
    const ids = offers.filter(differs).map(({ id }) => id)
    expect.soft(ids, `day ${day}`).toEqual([])
  }
})

/** What these items cost in the shop, in diamonds. */
function priceAll(things: Goods) {
  const priceOf = (thing: string) => {
    const { templateId } = rowsOf(ItemTemplateInfo).find(({ name }) => name === thing)!
    return DIAMOND_ITEMS.includes(templateId) ? 1 : (usualPrices.get(`${IN_DIAMONDS} ${templateId}`) ?? 0)
  }
  return Object.entries(things).reduce((sum, [thing, count]) => sum + count * priceOf(thing), 0)
}

test('a box for diamonds contains what its tip says, and that is worth its price', () => {
  const world = new World(new Clock(NOON))
  for (const box of [items.woodenBox, items.silverBox, items.goldenBox, items.luckyBag]) {
    const buyer = new Buyer(world, world.addRole(`${box}`, 301, `买家${box}`, 1, 100))
    const { name, descriptionKey } = findItemRow(box)!
    buyer.role.inventory.add([[box, 1]])
    const { id } = buyer.role.inventory.listAll().find(({ templateId }) => templateId === box)!
    const { [name]: _, ...things } = buyer.gainBy(() => buyer.use(id))
    const promised = descriptions.get(descriptionKey)!.match(/[^有、]+×\d+/g)
    const given = Object.entries(things).map(([thing, count]) => `${thing}×${count}`)
    expect.soft(promised?.sort(), name).toEqual(given.sort())
    const offers = rowsOf(ShopTemplateInfo).filter(row => wareOf(row) === `${IN_DIAMONDS} ${box}`)
    expect.soft(priceAll(things), name).toBeGreaterThanOrEqual(Math.max(...offers.map(row => row.oldPrice)))
  }
})

test('the tip of an item that unlocks an outfit says how many are needed', () => {
  for (const thing of [items.skinStone, items.monkeySoul, items.fashionTrim]) {
    const needs = rowsOf(FashionTemplateInfo).flatMap(({ stars }) => stars.get(1)?.needItems ?? [])
    const counts = new Set(needs.filter(([id]) => id === thing).map(([, count]) => count))
    const { name, descriptionKey } = findItemRow(thing)!
    const [told] = descriptions.get(descriptionKey)!.match(/\d+/) ?? []
    expect.soft([...counts], name).toEqual([Number(told)])
  }
})

// ---- VIP levels

/** The benefits of VIP levels up to this kind are in percent, the others are plain numbers. */
const LAST_PERCENTAGE = 3
const VIP_CELLS = 4
/** Milliseconds until a killed monster has dropped its loot. */
const LOOT_DELAY = 5000
/** Too low for an immortal rank, which would change the properties as well. */
const LEVEL = 30
const INVINCIBLE = 1e9
const PET_ATTACK = { skill: skills.petBite.id, damageShare: 0.4 }

/** Measures everything that a VIP level can improve, by the kind of the benefit. */
function measureBenefits(vipLevel: number): Readonly<Record<number, number>> {
  const world = Object.assign(new World(new Clock(NOON)), { random: () => 0.5 })
  const role = world.addRole('客人', 301, '客人', 1, LEVEL)
  Object.assign(role, { mapId: maps.valley.id })
  role.self.vipLevel = vipLevel
  updateStrength(role)
  const { exp, properties } = role.self
  const guest = new Guest(world, role)
  guest.arrive()
  const { hero } = guest.player
  // The strongest monster survives the pet's attack, so the damage can be read. The other one is killed for its loot.
  const [petTarget, victim] = [...hero.zone!.monsters.values()].sort((one, other) => other.maxHp - one.maxHp)

  hero.pos = { ...petTarget!.pos }
  guest.ask(ProtocolCodes.PET_ATTACK, out => {
    out.writeNumber(petTarget!.id)
    out.writeByte(petTarget!.kind)
    for (const value of [PET_ATTACK.skill, petTarget!.pos.x, petTarget!.pos.y]) out.writeInt(value)
  })
  const petDamage = (petTarget!.maxHp - petTarget!.hp) / PET_ATTACK.damageShare
  victim!.hurt(victim!.hp, hero)
  world.clock.advanceTo(world.clock.time + LOOT_DELAY)
  const loot = [...hero.zone!.drops.values()].map(({ gift }) => gift)
  const gained = role.self.exp - exp
  role.self.combat = INVINCIBLE
  guest.post(duelRequest, { userId: ladderOf(world).holderOf(LAST_DUEL_RANK)?.id ?? 0, rank: LAST_DUEL_RANK })
  const { honour } = guest.hear(duelReply)[0]!
  const { maxHP, defense, attack } = properties
  return {
    1: nameGoods(loot).铜币!,
    2: gained,
    3: honour,
    4: maxHP,
    5: defense,
    6: attack,
    7: petDamage - attack,
  }
}

test('each VIP level has the benefits and the gift that its page shows', () => {
  const withoutVip = measureBenefits(0)
  for (const { level, show, awardList } of rowsOf(VipTemplateInfo)) {
    const benefits = measureBenefits(level)
    // Percentages are rounded.
    const wrongBenefits = show.filter(([kind = 0, value = 0]) => {
      const before = withoutVip[kind]!
      const promised = kind <= LAST_PERCENTAGE ? before * (1 + value / 100) : before + value
      return !(Math.abs(benefits[kind]! - promised) <= 1)
    })
    const buyer = new Buyer(new World(new Clock(NOON)))
    buyer.role.self.vipLevel = level
    const gift = buyer.gainBy(() => buyer.post(vipAwardRequest, { level }))
    expect.soft([wrongBenefits, gift], `VIP ${level}`).toEqual([[], nameGoods(awardList.slice(0, VIP_CELLS))])
  }
})
