import { expect, test } from 'vitest'
import { items, maps, skills } from '../../sandbox/content/ids'
import { descriptions } from '../../sandbox/content/texts/descriptions'
import '../../sandbox/content/texts/explanations'
import { Clock, DAY } from '../../sandbox/server/Clock'
import { ladderOf } from '../../sandbox/server/features/duels'
import { Guest } from '../../sandbox/server/Guest'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import type { Gift } from '../../sandbox/server/Inventory'
import { mailsOf } from '../../sandbox/server/mails'
import { addMoney, findMoneyOfItem, moneyOfType } from '../../sandbox/server/money'
import { deliverProduct } from '../../sandbox/server/payments'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { updateStrength } from '../../sandbox/server/strength'
import { World } from '../../sandbox/server/World'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { createClubRequest } from '../../src/features/club/clubMessages'
import { duelReply, duelRequest } from '../../src/features/events/eventMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { vipAwardRequest } from '../../src/login/AccountMessageSender'
import { Buyer, describeGoods, type Goods } from '../support/Buyer'
import { FaultReport } from '../support/FaultReport'
import { NOON } from '../support/noon'

const WEEK = 7
const DIAMOND = '钻石'
/** The `payType` of prices in diamonds, and the items that are worth a diamond each. */
const IN_DIAMONDS = 1
const DIAMOND_ITEMS: readonly number[] = [items.diamond, items.boundDiamond]
/** A level at which every shop sells. */
const HIGH_LEVEL = 100

/** Where the prices and gifts are, for the reports of failures. */
const PAYMENTS = 'sandbox/content/templates/shop/payments.ts'
const SHOPS = 'sandbox/content/templates/shop/shops.ts'

const makeWorld = () => new World(new Clock(NOON))

/** Makes a new role that can buy everything. */
const makeBuyer = (world: World, name: string) =>
  new Buyer(world, world.addRole(name, HOME_SERVER, name, 1, HIGH_LEVEL))

const nameOf = (templateId: number) => findItemRow(templateId)!.name

/** Collects the broken promises of a test. */
class BrokenPromises extends FaultReport {
  /** Compares what the player gets or loses with what the game has shown him. */
  compare(place: string, actual: Goods, shown: Goods) {
    const [actualText, shownText] = [describeGoods(actual), describeGoods(shown)]
    if (actualText !== shownText) this.add(place, `${actualText}, but the game shows ${shownText}`)
  }
}

const nameGoods = (list: readonly Gift[]): Goods =>
  Object.fromEntries(list.map(([id = 0, count = 0]) => [nameOf(id), count]))

/** Reads a text such as "60钻石，强化石×20". */
function readGoods(text: string): Goods {
  const found = text.matchAll(/(\d+)钻石|([^\s，、。\d×]+)×(\d+)/g)
  return Object.fromEntries(
    [...found].map(([, diamonds, name, count]) => [name ?? DIAMOND, Number(diamonds ?? count)]),
  )
}

// ---- payments

test('each payment in yuan brings what its tile and its window promise', () => {
  const world = makeWorld()
  const faults = new BrokenPromises()
  for (const row of rowsOf(PayTemplateInfo)) {
    const product = `${row.unit} for ${row.price} yuan (row ${row.id})`
    const buyer = new Buyer(world)
    const buy = () => buyer.gainBy(() => deliverProduct(buyer.role, row))
    if (row.isGift) {
      const promised = readGoods(row.descript)
      const { [DIAMOND]: _, ...things } = promised
      faults.compare(`the gain from ${product}`, buy(), promised)
      faults.compare(`the items of ${product}`, nameGoods(row.award), things)
      faults.compare(`the tile of ${product}`, nameGoods(row.showAwardList), things)
    } else if (row.isDiamonds) {
      faults.compare(`the name of ${product}`, { [DIAMOND]: row.count }, readGoods(row.unit))
      faults.compare(`the first purchase of ${product}`, buy(), { [DIAMOND]: row.count + row.first_yuanbao })
      faults.compare(`the second purchase of ${product}`, buy(), { [DIAMOND]: row.count + row.gift_yuanbao })
      if (row.gift_yuanbao <= 0) faults.add(product, 'a later purchase has no extra diamonds')
    }
  }
  faults.expectNone(`The products are in ${PAYMENTS}.`)
})

test('the refund for payments on the first day is as high as its window says', () => {
  const world = makeWorld()
  world.calendar.setServerDay(1)
  const buyer = new Buyer(world)
  const pack = rowsOf(PayTemplateInfo).find(({ price }) => price === 98)!
  deliverProduct(buyer.role, pack)
  world.calendar.skipTo(world.clock.seconds + DAY)
  const [, yuan, diamonds] = descriptions
    .get('10074')!
    .match(/每充(\d+)元返还(\d+)钻石/)!
    .map(Number)
  const refund = [items.diamond, (pack.price / yuan!) * diamonds!]
  const gifts = mailsOf(buyer.role).map(({ gifts }) => gifts)
  expect(gifts, 'the attachments of the mails that the player gets on the next day').toContainEqual([refund])
})

test('a player who leaves a club can found another one after the time that the help promises', () => {
  const [, hours] = descriptions.get('10075')!.match(/退出家族后(\d+)小时/)!
  const { world, role } = makeBuyer(makeWorld(), '甲')
  const guest = new Guest(world, role)
  addMoney(role, 'diamonds', 1000)
  const found = (name: string) => {
    guest.post(createClubRequest, { name })
    return role.self.clubName
  }
  expect(found('青竹')).toBe('青竹')
  guest.ask(ProtocolCodes.CLUB_LEAVE)
  world.clock.skip((Number(hours) * 3600 - 1) * 1000)
  expect(found('赤竹')).toBe('')
  world.clock.skip(1000)
  expect(found('赤竹')).toBe('赤竹')
})

// ---- shops

test('every shop sells the shown items for the shown price', () => {
  const world = makeWorld()
  const faults = new BrokenPromises()
  const unsoldRows = new Set(rowsOf(ShopTemplateInfo))
  for (let day = 1; day <= WEEK; day++) {
    for (const row of unsoldRows) {
      if (row instanceof ShopLimitTemplateInfo && !isOfferedOn(row, world.calendar.weekDay())) continue
      unsoldRows.delete(row)
      const buyer = makeBuyer(world, `买家${row.id}`)
      const money = moneyOfType(row.payType)
      addMoney(buyer.role, money, row.price)
      const gain = buyer.gainBy(() => buyer.post(buyRequest, { shopItemId: row.id, count: 1 }))
      const moneyItem = rowsOf(ItemTemplateInfo).find(
        ({ templateId }) => findMoneyOfItem(templateId) === money,
      )!
      const shown = nameGoods([
        [row.templateId, row.amount],
        [moneyItem.templateId, -row.price],
      ])
      faults.compare(`a purchase of row ${row.id}`, gain, shown)
      buyer.leave()
    }
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
  for (const { id } of unsoldRows) faults.add(`row ${id}`, 'is offered on no day of the week')
  faults.expectNone(`The goods are in ${SHOPS}.`)
})

/** Whether an offer is valid on this day of the week. */
const isOfferedOn = ({ weekDay }: ShopLimitTemplateInfo, day: number) =>
  weekDay === EVERY_DAY || weekDay === day
const EVERY_DAY = 0

const isReduced = ({ price, oldPrice }: ShopTemplateInfo) => price < oldPrice
/** The same text for shop rows that sell the same item for the same kind of money. */
const wareOf = ({ payType, templateId }: ShopTemplateInfo) => `${payType} ${templateId}`
/** The usual price of a single item, by the texts of `wareOf`. */
const usualPrices = new Map(
  rowsOf(ShopTemplateInfo)
    .filter(row => !isReduced(row))
    .map(row => [wareOf(row), row.price / row.amount]),
)

test('the old price beside an offer is the usual price of the item', () => {
  const offers = rowsOf(ShopTemplateInfo).filter(row => isReduced(row) && usualPrices.has(wareOf(row)))
  expect(offers.length).toBeGreaterThan(10)
  const wrongOffers = offers.filter(row => usualPrices.get(wareOf(row)) !== row.oldPrice)
  const texts = wrongOffers.map(
    row => `row ${row.id}: ${row.oldPrice}, usually ${usualPrices.get(wareOf(row))}`,
  )
  expect(texts, `old prices in ${SHOPS} that the shop never asks`).toEqual([])
})

test('all offers of a day ask the same price for the same item', () => {
  for (let day = 1; day <= WEEK; day++) {
    const offers = rowsOf(ShopLimitTemplateInfo).filter(row => isReduced(row) && isOfferedOn(row, day))
    expect(offers.length).toBeGreaterThan(4)
    const hasOtherPrice = (row: ShopTemplateInfo) =>
      offers.some(other => wareOf(other) === wareOf(row) && other.price !== row.price)
    const texts = offers.filter(hasOtherPrice).map(({ id, price }) => `row ${id}: ${price}`)
    expect.soft(texts, `different prices for an item on day ${day} of the week, in ${SHOPS}`).toEqual([])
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
  const world = makeWorld()
  for (const box of [items.woodenBox, items.silverBox, items.goldenBox, items.luckyBag]) {
    const { name, descriptionKey } = findItemRow(box)!
    const buyer = makeBuyer(world, `买家${box}`)
    buyer.role.inventory.add([[box, 1]])
    const { id } = buyer.role.inventory.listAll().find(({ templateId }) => templateId === box)!
    const { [name]: _, ...things } = buyer.gainBy(() => buyer.use(id))
    const promised = descriptions.get(descriptionKey)!.match(/[^有、]+×\d+/g)
    const given = Object.entries(things).map(([thing, count]) => `${thing}×${count}`)
    expect.soft(promised?.sort(), `the tip of ${name} (sandbox/content/boxes.ts)`).toEqual(given.sort())
    const offers = rowsOf(ShopTemplateInfo).filter(row => wareOf(row) === `${IN_DIAMONDS} ${box}`)
    const highestPrice = Math.max(...offers.map(row => row.oldPrice))
    const worth = `the worth of the items in ${name}, compared with its price in ${SHOPS}`
    expect.soft(priceAll(things), worth).toBeGreaterThanOrEqual(highestPrice)
  }
})

test('the tip of an item that unlocks an outfit says how many of the item are needed', () => {
  for (const thing of [items.skinStone, items.monkeySoul, items.fashionTrim]) {
    const needs = rowsOf(FashionTemplateInfo).flatMap(({ stars }) => stars.get(1)?.needItems ?? [])
    const counts = new Set(needs.filter(([id]) => id === thing).map(([, count]) => count))
    const { name, descriptionKey } = findItemRow(thing)!
    const [promised] = descriptions.get(descriptionKey)!.match(/\d+/) ?? []
    const what = `how many ${name} unlock an outfit (sandbox/content/fashions.ts), and what the tip says`
    expect.soft([...counts], what).toEqual([Number(promised)])
  }
})

test('the tip of the stone for skins names those that need another stone', () => {
  const { style_fashion_horse, style_fashion_pet, style_fashion_wing } = CommonStaticType
  const skinTypes: number[] = [style_fashion_horse, style_fashion_pet, style_fashion_wing]
  const others = rowsOf(FashionTemplateInfo).filter(
    ({ type, stars }) => skinTypes.includes(type) && stars.get(1)?.needItems[0]?.[0] !== items.skinStone,
  )
  expect(others.length).toBeGreaterThan(0)
  const tip = descriptions.get(findItemRow(items.skinStone)!.descriptionKey)!
  expect(others.filter(({ name }) => !tip.includes(name)).map(({ name }) => name)).toEqual([])
})

// ---- VIP levels

/** The privileges of a VIP level in the order of their numbers, which begin with 1. */
const PRIVILEGES = ['copper', 'experience', 'honour', 'hitPoints', 'defence', 'attack', 'petAttack'] as const
type Privilege = (typeof PRIVILEGES)[number]

/** Privileges that raise a value by a percentage. The others are added to it. */
const PERCENTAGES: readonly Privilege[] = ['copper', 'experience', 'honour']
/** The VIP page shows only so many items of the gift. */
const SHOWN_GIFTS = 4
/** Milliseconds until a killed monster has dropped its loot. */
const LOOT_DELAY = 5000
/** Too low for an immortal rank, which would change the properties as well. */
const LOW_LEVEL = 30
const INVINCIBLE_COMBAT = 1e9
/** The last rank on the duel ladder. */
const LAST_DUEL_RANK = 2000
/** A pet's bite does this share of its owner's attack. */
const BITE_SHARE = 0.4

/** Enters the world with this VIP level and measures everything that the level can improve. */
function measurePrivileges(vipLevel: number): Readonly<Record<Privilege, number>> {
  const world = Object.assign(makeWorld(), { random: () => 0.5 })
  const role = world.addRole('客人', HOME_SERVER, '客人', 1, LOW_LEVEL)
  Object.assign(role, { mapId: maps.valley.id })
  role.self.vipLevel = vipLevel
  updateStrength(role)
  const guest = new Guest(world, role)
  guest.arrive()
  const { maxHP, defense, attack } = role.self.properties
  return {
    hitPoints: maxHP,
    defence: defense,
    attack,
    petAttack: measurePetAttack(guest) - attack,
    ...killForLoot(guest),
    honour: winDuel(guest),
  }
}

/** Lets the pet bite the strongest monster, which survives, and calculates the pet's attack from the damage. */
function measurePetAttack(guest: Guest) {
  const { hero } = guest.player
  const [target] = [...hero.zone!.monsters.values()].sort((one, other) => other.maxHp - one.maxHp)
  const { id, kind, pos, maxHp } = target!
  hero.pos = { ...pos }
  guest.ask(ProtocolCodes.PET_ATTACK, out => {
    out.writeNumber(id)
    out.writeByte(kind)
    for (const value of [skills.petBite.id, pos.x, pos.y]) out.writeInt(value)
  })
  return (maxHp - target!.hp) / BITE_SHARE
}

/** Kills the second strongest monster. Returns the copper that it drops and the experience. */
function killForLoot({ world, role, player: { hero } }: Guest) {
  const [, monster] = [...hero.zone!.monsters.values()].sort((one, other) => other.maxHp - one.maxHp)
  const { exp } = role.self
  monster!.hurt(monster!.hp, hero)
  world.clock.advance(LOOT_DELAY)
  const loot = [...hero.zone!.drops.values()].map(({ gift }) => gift)
  return { copper: nameGoods(loot).铜币!, experience: role.self.exp - exp }
}

/** Wins a duel against the last one on the ladder. Returns the honour for it. */
function winDuel(guest: Guest) {
  guest.role.self.combat = INVINCIBLE_COMBAT
  const opponent = ladderOf(guest.world).holderOf(LAST_DUEL_RANK)
  guest.post(duelRequest, { userId: opponent?.id ?? 0, rank: LAST_DUEL_RANK })
  return guest.hear(duelReply)[0]!.honour
}

test('each VIP level has the privileges and the gift that its page shows', () => {
  const faults = new BrokenPromises()
  const withoutVip = measurePrivileges(0)
  for (const { level, show, awardList } of rowsOf(VipTemplateInfo)) {
    const place = `VIP level ${level}`
    const actual = measurePrivileges(level)
    for (const [number = 0, value = 0] of show) {
      const name = PRIVILEGES[number - 1]!
      const before = withoutVip[name]
      const promised = PERCENTAGES.includes(name) ? before * (1 + value / 100) : before + value
      // Percentages are rounded.
      const isKept = Math.abs(actual[name] - promised) <= 1
      if (!isKept)
        faults.add(place, `${name} is ${actual[name]}, but the page promises ${Math.round(promised)}`)
    }
    const buyer = new Buyer(makeWorld())
    buyer.role.self.vipLevel = level
    const gift = buyer.gainBy(() => buyer.post(vipAwardRequest, { level }))
    faults.compare(`the gift of ${place}`, gift, nameGoods(awardList.slice(0, SHOWN_GIFTS)))
  }
  faults.expectNone(
    `The levels are in ${PAYMENTS}, and the server applies them in sandbox/server/privileges.ts.`,
  )
})
