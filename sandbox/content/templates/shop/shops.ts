import {
  ShopEquipTemplateInfo,
  ShopLimitTemplateInfo,
  ShopTemplateInfo,
  ShopTemplateList,
} from '../../../../src/data/templates/ShopTemplateList'
import type { RecordClass } from '../../../../src/net/wire'
import { equipId, gemId, items, pills } from '../../ids'
import type { Tables } from '../../rows'

const shops = new ShopTemplateList()

/** The money that each takes. */
const Money = { diamonds: 1, boundDiamonds: 2, copper: 3, honour: 6 }

/** The discounts of the day stand in a shop of their own. */
const DISCOUNTS = 8
const FOR_EVER = 0x7fffffff
const ALWAYS = { beginDay: 1, endDay: 9999 }
const WEEK = [1, 2, 3, 4, 5, 6, 7]

const counts = new Map<number, number>()

/** A row's id tells its shop. */
function nextId(shopType: number) {
  const count = (counts.get(shopType) ?? 0) + 1
  counts.set(shopType, count)
  return shopType * 1000 + count
}

function goods<T extends ShopTemplateInfo>(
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

const shelf = (shopType: number, payType: number, prices: readonly Price[], isShow = true) =>
  prices.map(([templateId, price, amount = 1]) =>
    goods(ShopTemplateInfo, shopType, payType, { templateId, price, amount, isShow }),
  )

const limited = (shopType: number, payType: number, limit: Partial<ShopLimitTemplateInfo>) =>
  goods(ShopLimitTemplateInfo, shopType, payType, {}, { endDate: FOR_EVER, ...limit })

/** Every kind of pill can be bought where it is missing; the shop itself shows only the common ones. */
const hiddenPills = [
  ...[...pills.advance, ...pills.growth, ...pills.potential].map((id): Price => [id, 20]),
  ...pills.ascension.map((id): Price => [id, 50]),
].filter(([id]) => id % 10 !== 8)

const inDiamonds = [
  ...shelf(shops.shopType_1, Money.diamonds, [
    [pills.advance[7], 120],
    [pills.growth[7], 120],
    [pills.potential[7], 120],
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
  ...shelf(shops.shopType_1, Money.diamonds, hiddenPills, false),
  ...shelf(shops.shopType_1, Money.diamonds, [[items.luckyToken, 20]], false),
]

const inBoundDiamonds = shelf(shops.shopType_3, Money.boundDiamonds, [
  [items.strengthStone, 12],
  [items.skinStone, 15],
  [items.washStone, 40],
  [pills.advance[7], 150],
  [gemId(1, 1), 20],
  [gemId(4, 1), 20],
  [items.healingPotion, 2, 5],
])

const forHonour = [
  ...shelf(shops.shopType_2, Money.honour, [
    [items.soulPill, 300],
    [items.godIron, 500],
    [gemId(2, 2), 400],
    [gemId(3, 2), 400],
  ]),
  limited(shops.shopType_2, Money.honour, {
    templateId: items.goldenBox,
    price: 1000,
    oldPrice: 1500,
    limitBuyCount: 1,
    needLevel: 50,
  }),
]

/** Something else every day, as long as the server stands. */
const discounts = [
  [items.strengthStone, 5, 10, 20],
  [items.skinStone, 6, 12, 20],
  [pills.advance[7], 80, 120, 10],
  [gemId(1, 1), 8, 15, 10],
  [items.soulPill, 20, 40, 5],
  [items.godIron, 30, 60, 5],
  [items.goldenBox, 88, 188, 2],
].flatMap(([templateId, price, oldPrice, limitBuyCount], i) => {
  const offer = { templateId, price, oldPrice, limitBuyCount, ...ALWAYS }
  return [
    limited(DISCOUNTS, Money.diamonds, { ...offer, weekDay: i + 1 }),
    limited(DISCOUNTS, Money.diamonds, { ...offer, weekDay: ((i + 3) % 7) + 1 }),
  ]
})

/** For the lucky treasure, which is open every day. */
const tokens = limited(DISCOUNTS, Money.diamonds, {
  templateId: items.luckyToken,
  price: 15,
  oldPrice: 20,
  limitBuyCount: 20,
  ...ALWAYS,
})

const MARKED = 2

/** Their old price is the shop's, and god iron costs no more than among the discounts of the same day. */
const STONE_BAGS = [
  [items.strengthStone, 8, 10],
  [items.skinStone, 8, 12],
  [items.godIron, 30, 60],
]

/** Every weekday has bags of its own. */
const luckyBags = WEEK.flatMap(weekDay =>
  [
    [items.woodenBox, 10, 20],
    [items.silverBox, 30, 60],
    [items.luckyBag, 68, 88],
    STONE_BAGS[weekDay % 3],
  ].map(([templateId, price, oldPrice], i) =>
    limited(shops.shopType_10, Money.diamonds, {
      templateId,
      price,
      oldPrice,
      limitBuyCount: 5,
      tagType: i === 2 ? MARKED : 0,
      ...ALWAYS,
      weekDay,
    }),
  ),
)

/** Ready strengthened; the group also says for which career and in which tier. */
const equipment = [1, 2, 3].map(tier =>
  goods(
    ShopEquipTemplateInfo,
    shops.shopType_9,
    Money.diamonds,
    { templateId: equipId(2, tier), price: 100 * tier },
    { equip: [[equipId(2, tier), 1, 0, 5, tier]] },
  ),
)

/** Beside what is always there, something else every day. */
const towerShelf = (shopType: number, always: readonly Price[], daily: readonly Price[]) => [
  ...shelf(shopType, Money.copper, always),
  ...WEEK.flatMap(weekDay =>
    [0, 1].map(i => {
      const [templateId, price] = daily[(2 * weekDay + i) % daily.length]!
      const offer = { templateId, price, oldPrice: price, limitBuyCount: 5, ...ALWAYS, weekDay }
      return limited(shopType, Money.copper, offer)
    }),
  ),
]

const ofTheTower = [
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
  ...inDiamonds,
  ...inBoundDiamonds,
  ...forHonour,
  ...discounts,
  tokens,
  ...luckyBags,
  ...equipment,
  ...ofTheTower,
]

export default {
  shopTemplateList: shopRows,
} satisfies Tables
