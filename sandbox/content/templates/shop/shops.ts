import {
  ShopEquipTemplateInfo,
  ShopLimitTemplateInfo,
  ShopTemplateInfo,
  ShopTemplateList,
} from '../../../../src/data/templates/ShopTemplateList'
import type { RecordClass } from '../../../../src/net/wire'
import { equipId, gemId, items, pills, UNIVERSAL } from '../../ids'
import type { Tables } from '../../rows'

const shops = new ShopTemplateList()

/** The currencies by their ids. */
const Currency = { diamonds: 1, boundDiamonds: 2, copper: 3, honour: 6 }

/** The id of the shop for daily discounts. */
const DISCOUNT_SHOP = 8
const FOR_EVER = 0x7fffffff
const ALWAYS = { beginDay: 1, endDay: 9999 }
const WEEK = [1, 2, 3, 4, 5, 6, 7]

const counts = new Map<number, number>()

/** The id of a row contains the id of its shop. */
function nextId(shopType: number) {
  const count = (counts.get(shopType) ?? 0) + 1
  counts.set(shopType, count)
  return shopType * 1000 + count
}

function makeGoods<T extends ShopTemplateInfo>(
  type: RecordClass<T>,
  shopType: number,
  payType: number,
  row: Partial<ShopTemplateInfo>,
  more?: Partial<T>,
) {
  const common = {
    id: nextId(shopType),
    shopType,
    payType,
    amount: 1,
    isShow: true,
    oldPrice: row.price,
    ...row,
  }
  return Object.assign(new type(), common, more)
}

type Price = readonly [templateId: number, price: number, amount?: number]

/** Makes the permanent goods of a shop. Those that are not shown can be bought only in other panels. */
const shelf = (shopType: number, payType: number, prices: readonly Price[], { isShow = true } = {}) =>
  prices.map(([templateId, price, amount = 1]) =>
    makeGoods(ShopTemplateInfo, shopType, payType, { templateId, price, amount, isShow }),
  )

const limitedOffer = (shopType: number, payType: number, limit: Partial<ShopLimitTemplateInfo>) =>
  makeGoods(ShopLimitTemplateInfo, shopType, payType, {}, { endDate: FOR_EVER, ...limit })

/** Pills for single companions. Panels sell them where the player lacks them; the shop shows only the universal ones. */
const hiddenPills = [
  ...[...pills.advance, ...pills.growth, ...pills.potential].map((id): Price => [id, 20]),
  ...pills.ascension.map((id): Price => [id, 50]),
].filter(([id]) => id % 10 !== 8)

const forDiamonds = [
  ...shelf(shops.shopType_1, Currency.diamonds, [
    [pills.advance[UNIVERSAL], 120],
    [pills.growth[UNIVERSAL], 120],
    [pills.potential[UNIVERSAL], 120],
    [items.soulPill, 40],
    [items.strengthStone, 10],
    [items.skinStone, 12],
    [items.washStone, 30],
    [items.godIron, 60],
    [items.fashionTrim, 50],
    [gemId(1, 1), 15],
    [gemId(4, 1), 15],
    [items.nectar, 10],
    [items.loveKnot, 30],
    [items.brotherScroll, 30],
    [items.petFood, 5],
    [items.monkeySoul, 200],
  ]),
  ...shelf(shops.shopType_1, Currency.diamonds, hiddenPills, { isShow: false }),
  ...shelf(shops.shopType_1, Currency.diamonds, [[items.luckyToken, 20]], { isShow: false }),
]

const forBoundDiamonds = shelf(shops.shopType_3, Currency.boundDiamonds, [
  [items.strengthStone, 12],
  [items.skinStone, 15],
  [items.washStone, 40],
  [pills.advance[UNIVERSAL], 150],
  [gemId(1, 1), 20],
  [gemId(4, 1), 20],
  [items.healingPotion, 2, 5],
])

const forHonour = [
  ...shelf(shops.shopType_2, Currency.honour, [
    [items.soulPill, 300],
    [items.godIron, 500],
    [gemId(2, 2), 400],
    [gemId(3, 2), 400],
  ]),
  limitedOffer(shops.shopType_2, Currency.honour, {
    templateId: items.goldenBox,
    price: 1000,
    oldPrice: 1500,
    limitBuyCount: 1,
    needLevel: 50,
  }),
]

/** Each weekday has its own discounts. */
const discounts = [
  [items.strengthStone, 5, 10, 20],
  [items.skinStone, 6, 12, 20],
  [pills.advance[UNIVERSAL], 80, 120, 10],
  [gemId(1, 1), 8, 15, 10],
  [items.soulPill, 20, 40, 5],
  [items.godIron, 30, 60, 5],
  [items.goldenBox, 88, 188, 2],
].flatMap(([templateId, price, oldPrice, limitBuyCount], i) => {
  const offer = { templateId, price, oldPrice, limitBuyCount, ...ALWAYS }
  return [
    limitedOffer(DISCOUNT_SHOP, Currency.diamonds, { ...offer, weekDay: i + 1 }),
    limitedOffer(DISCOUNT_SHOP, Currency.diamonds, { ...offer, weekDay: ((i + 3) % 7) + 1 }),
  ]
})

/** The tokens for the lucky treasure, which is open every day. */
const tokens = limitedOffer(DISCOUNT_SHOP, Currency.diamonds, {
  templateId: items.luckyToken,
  price: 15,
  oldPrice: 20,
  limitBuyCount: 20,
  ...ALWAYS,
})

const MARKED_TAG = 2

/**
 * Items with their price and old price. The old price is that of the shop. God iron costs as much as among the discounts of the
 * same day.
 */
const STONE_BAGS = [
  [items.strengthStone, 8, 10],
  [items.skinStone, 8, 12],
  [items.godIron, 30, 60],
]

/** The lucky bags of each weekday. */
const luckyBags = WEEK.flatMap(weekDay =>
  [
    [items.woodenBox, 10, 20],
    [items.silverBox, 30, 60],
    [items.luckyBag, 68, 88],
    STONE_BAGS[weekDay % 3],
  ].map(([templateId, price, oldPrice], i) =>
    limitedOffer(shops.shopType_10, Currency.diamonds, {
      templateId,
      price,
      oldPrice,
      limitBuyCount: 5,
      tagType: i === 2 ? MARKED_TAG : 0,
      ...ALWAYS,
      weekDay,
    }),
  ),
)

/** Equipment that is already strengthened. */
const equipment = [1, 2, 3].map(tier =>
  makeGoods(
    ShopEquipTemplateInfo,
    shops.shopType_9,
    Currency.diamonds,
    { templateId: equipId(2, tier), price: 100 * tier },
    { equip: [[equipId(2, tier), 1, 0, 5, tier]] },
  ),
)

/** A shop with permanent goods, and with two more that change each weekday. */
const towerShelf = (shopType: number, always: readonly Price[], daily: readonly Price[]) => [
  ...shelf(shopType, Currency.copper, always),
  ...WEEK.flatMap(weekDay =>
    [0, 1].map(i => {
      const [templateId, price] = daily[(2 * weekDay + i) % daily.length]!
      const offer = { templateId, price, oldPrice: price, limitBuyCount: 5, ...ALWAYS, weekDay }
      return limitedOffer(shopType, Currency.copper, offer)
    }),
  ),
]

const towerShops = [
  ...towerShelf(
    shops.shopType_101,
    [
      [items.washStone, 50000],
      [items.soulPill, 80000],
    ],
    [
      [gemId(1, 2), 100000],
      [gemId(2, 2), 100000],
      [gemId(3, 2), 100000],
      [items.skinStone, 30000],
      [items.strengthStone, 20000],
    ],
  ),
  ...towerShelf(
    shops.shopType_102,
    [
      [items.godIron, 200000],
      [items.goldenBox, 300000],
    ],
    [
      [gemId(1, 3), 500000],
      [gemId(2, 3), 500000],
      [gemId(3, 3), 500000],
      [gemId(4, 3), 500000],
      [items.silverBox, 150000],
    ],
  ),
]

const shopRows = [
  ...forDiamonds,
  ...forBoundDiamonds,
  ...forHonour,
  ...discounts,
  tokens,
  ...luckyBags,
  ...equipment,
  ...towerShops,
]

export default {
  shopTemplateList: shopRows,
} satisfies Tables
