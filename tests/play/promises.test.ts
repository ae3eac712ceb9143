import { expect, test } from 'vitest'
import { items, maps, skills } from '../../sandbox/content/ids'
import { descriptions } from '../../sandbox/content/texts/describe'
import '../../sandbox/content/texts/explanations'
import { Clock } from '../../sandbox/server/Clock'
import { ladderOf } from '../../sandbox/server/features/duels'
import { Guest } from '../../sandbox/server/Guest'
import type { Gift } from '../../sandbox/server/Inventory'
import { lettersOf } from '../../sandbox/server/letters'
import { addMoney, findMoneyThing, moneyOfType } from '../../sandbox/server/money'
import { handOver } from '../../sandbox/server/payments'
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
/** The first kind of money, and what is worth as much as it. */
const IN_DIAMONDS = 1
const DIAMONDS: readonly number[] = [items.diamond, items.boundDiamond]
/** In the ladder of duels. */
const LAST = 2000

/** "60钻石，强化石×20" */
function readGoods(text: string): Goods {
  const found = text.matchAll(/(\d+)钻石|([^\s，、。\d×]+)×(\d+)/g)
  return Object.fromEntries(
    [...found].map(([, diamonds, name, count]) => [name ?? '钻石', Number(diamonds ?? count)]),
  )
}

const nameGoods = (list: readonly Gift[]): Goods =>
  Object.fromEntries(list.map(([id = 0, count = 0]) => [findItemRow(id)!.name, count]))

test('what is paid in yuan brings what its tile says and its window shows', () => {
  const world = new World(new Clock(NOON))
  for (const row of rowsOf(PayTemplateInfo)) {
    const buyer = new Buyer(world)
    const buy = () => buyer.gainBy(() => handOver(buyer.role, row))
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

test('what is paid on a server’s first day comes back as its window says', () => {
  const world = new World(new Clock(NOON))
  world.calendar.openOn(1)
  const buyer = new Buyer(world)
  const pack = rowsOf(PayTemplateInfo).find(({ price }) => price === 98)!
  handOver(buyer.role, pack)
  world.calendar.skipTo(world.clock.seconds + DAY)
  const [, yuan, diamonds] = descriptions
    .get('10074')!
    .match(/每充(\d+)元返还(\d+)钻石/)!
    .map(Number)
  const back = [items.diamond, (pack.price / yuan!) * diamonds!]
  expect(lettersOf(buyer.role).map(({ gifts }) => gifts)).toContainEqual([back])
})

test('every shop sells what stands there, for the price that stands there', () => {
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
      const price = rowsOf(ItemTemplateInfo).find(({ templateId }) => findMoneyThing(templateId) === money)!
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
const wareOf = ({ payType, templateId }: ShopTemplateInfo) => `${payType} ${templateId}`
/** What a thing costs where it is no offer, by the money and the thing. */
const usualPrices = new Map(
  rowsOf(ShopTemplateInfo)
    .filter(row => !isOffer(row))
    .map(row => [wareOf(row), row.price / row.amount]),
)

test('the old price beside a lower one is what the same thing costs in that shop’s money elsewhere', () => {
  const offers = rowsOf(ShopTemplateInfo).filter(row => isOffer(row) && usualPrices.has(wareOf(row)))
  expect(offers.length).toBeGreaterThan(10)
  expect(offers.filter(row => usualPrices.get(wareOf(row)) !== row.oldPrice).map(({ id }) => id)).toEqual([])
})

test('no two offers of a day ask different prices for the same thing', () => {
  for (let day = 1; day <= DAYS; day++) {
    const offers = rowsOf(ShopLimitTemplateInfo).filter(row => isOffer(row) && [0, day].includes(row.weekDay))
    expect(offers.length).toBeGreaterThan(4)
    const differs = (row: ShopTemplateInfo) =>
      offers.some(other => wareOf(other) === wareOf(row) && other.price !== row.price)
    const ids = offers.filter(differs).map(({ id }) => id)
    expect.soft(ids, `day ${day}`).toEqual([])
  }
})

/** In diamonds, of what the shop has. */
function priceAll(things: Goods) {
  const priceOf = (thing: string) => {
    const { templateId } = rowsOf(ItemTemplateInfo).find(({ name }) => name === thing)!
    return DIAMONDS.includes(templateId) ? 1 : (usualPrices.get(`${IN_DIAMONDS} ${templateId}`) ?? 0)
  }
  return Object.entries(things).reduce((sum, [thing, count]) => sum + count * priceOf(thing), 0)
}

test('a box that costs diamonds holds what its words name, and was never dearer than that', () => {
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

test('what wakes a look says how many of it that takes', () => {
  for (const thing of [items.skinStone, items.monkeySoul, items.fashionTrim]) {
    const needs = rowsOf(FashionTemplateInfo).flatMap(({ stars }) => stars.get(1)?.needItems ?? [])
    const counts = new Set(needs.filter(([id]) => id === thing).map(([, count]) => count))
    const { name, descriptionKey } = findItemRow(thing)!
    const [told] = descriptions.get(descriptionKey)!.match(/\d+/) ?? []
    expect.soft([...counts], name).toEqual([Number(told)])
  }
})

// ---- VIP levels

/** Up to this kind of line its value is in percent. */
const LAST_SHARE = 3
const VIP_CELLS = 4
/** Until a corpse is gone and has left what it carried, in milliseconds. */
const DECAY = 5000
/** Too low for an immortal rank, which would add something of its own. */
const LEVEL = 30
const INVINCIBLE = 1e9
const BITE = { skill: skills.petBite.id, share: 0.4 }

/** What the lines of a VIP level speak of, by their kinds, in the life of somebody who has it. */
function measureLife(vipLevel: number): Readonly<Record<number, number>> {
  const world = Object.assign(new World(new Clock(NOON)), { chance: () => 0.5 })
  const role = world.addRole('客人', 301, '客人', 1, LEVEL)
  Object.assign(role, { mapId: maps.valley.id })
  role.self.vipLevel = vipLevel
  updateStrength(role)
  const { exp, properties } = role.self
  const guest = new Guest(world, role)
  guest.arrive()
  const { hero } = guest.player
  // One that survives the pet, and one that does not survive its master.
  const [bitten, prey] = [...hero.zone!.monsters.values()].sort((one, other) => other.maxHp - one.maxHp)

  hero.pos = { ...bitten!.pos }
  guest.ask(ProtocolCodes.PET_ATTACK, out => {
    out.writeNumber(bitten!.id)
    out.writeByte(bitten!.kind)
    for (const value of [BITE.skill, bitten!.pos.x, bitten!.pos.y]) out.writeInt(value)
  })
  const bite = (bitten!.maxHp - bitten!.hp) / BITE.share
  prey!.hurt(prey!.hp, hero)
  world.clock.advanceTo(world.clock.time + DECAY)
  const loot = [...hero.zone!.drops.values()].map(({ gift }) => gift)
  const gained = role.self.exp - exp
  role.self.combat = INVINCIBLE
  guest.post(duelRequest, { userId: ladderOf(world).holderOf(LAST)?.id ?? 0, rank: LAST })
  const { honour } = guest.hear(duelReply)[0]!
  const { maxHP, defense, attack } = properties
  return { 1: nameGoods(loot).铜币!, 2: gained, 3: honour, 4: maxHP, 5: defense, 6: attack, 7: bite - attack }
}

test('each line of a VIP level does what it says, and its gift is what stands there', () => {
  const plain = measureLife(0)
  for (const { level, show, awardList } of rowsOf(VipTemplateInfo)) {
    const life = measureLife(level)
    // What is in percent is rounded.
    const lies = show.filter(([kind = 0, value = 0]) => {
      const before = plain[kind]!
      const promised = kind <= LAST_SHARE ? before * (1 + value / 100) : before + value
      return !(Math.abs(life[kind]! - promised) <= 1)
    })
    const buyer = new Buyer(new World(new Clock(NOON)))
    buyer.role.self.vipLevel = level
    const gift = buyer.gainBy(() => buyer.post(vipAwardRequest, { level }))
    expect.soft([lies, gift], `VIP ${level}`).toEqual([[], nameGoods(awardList.slice(0, VIP_CELLS))])
  }
})
