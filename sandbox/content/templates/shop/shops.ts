import { CategoryType } from '../../../../src/data/CategoryType'
import {
  ShopEquipTemplateInfo,
  ShopLimitTemplateInfo,
  ShopTemplateInfo,
  ShopTemplateList,
} from '../../../../src/data/templates/ShopTemplateList'
import type { RecordClass } from '../../../../src/net/wire'
import { Currency, companionKinds, equipId, GemKind, gemId, items, pills } from '../../ids'
import { FOR_EVER, type Tables } from '../../rows'

const { shopType_1, shopType_2, shopType_3, shopType_9, shopType_10, shopType_101, shopType_102 } =
  new ShopTemplateList()

/** The shops, with the money that each takes. */
const Shop = {
  main: { shopType: shopType_1, payType: Currency.diamonds },
  honour: { shopType: shopType_2, payType: Currency.honour },
  boundDiamonds: { shopType: shopType_3, payType: Currency.boundDiamonds },
  /** Daily discounts, in the welfare window. */
  discounts: { shopType: 8, payType: Currency.diamonds },
  equipment: { shopType: shopType_9, payType: Currency.diamonds },
  luckyBags: { shopType: shopType_10, payType: Currency.diamonds },
  // The two shops of the sky tower
  blackMarket: { shopType: shopType_101, payType: Currency.copper },
  foreignGoods: { shopType: shopType_102, payType: Currency.copper },
} as const
type Shop = (typeof Shop)[keyof typeof Shop]

const ALWAYS = { beginDay: 1, endDay: 9999 }
const WEEKDAYS = [1, 2, 3, 4, 5, 6, 7]

const goodsCountByShop = new Map<number, number>()

/** Numbers the goods of each shop. The id begins with the type of the shop. */
function nextGoodsId(shopType: number) {
  const count = (goodsCountByShop.get(shopType) ?? 0) + 1
  goodsCountByShop.set(shopType, count)
  return shopType * 1000 + count
}

/** Makes a row of the class that the client expects. `more` are the fields that only this class has. */
function makeGoods<T extends ShopTemplateInfo>(
  type: RecordClass<T>,
  shop: Shop,
  row: Partial<ShopTemplateInfo>,
  more?: Partial<T>,
) {
  const common = {
    id: nextGoodsId(shop.shopType),
    ...shop,
    amount: 1,
    isShow: true,
    oldPrice: row.price,
    ...row,
  }
  return Object.assign(new type(), common, more)
}

type Price = readonly [templateId: number, price: number, amount?: number]

/** Makes the permanent goods of a shop. Those that are not shown can be bought only in other panels. */
const permanentGoods = (shop: Shop, prices: readonly Price[], { isShow = true } = {}) =>
  prices.map(([templateId, price, amount = 1]) =>
    makeGoods(ShopTemplateInfo, shop, { templateId, price, amount, isShow }),
  )

/** Makes goods of which a player can buy only a few, or only on certain days. */
const limitedOffer = (shop: Shop, offer: Partial<ShopLimitTemplateInfo>) =>
  makeGoods(ShopLimitTemplateInfo, shop, {}, { endDate: FOR_EVER, ...offer })

const pillPrices = (ids: typeof pills.advance, price: number) =>
  companionKinds.map((kind): Price => [ids[kind], price])

/** Pills for single companions. Panels sell them where a player lacks them, but the shop shows only universal pills. */
const hiddenPills = [
  ...pillPrices(pills.advance, 20),
  ...pillPrices(pills.growth, 20),
  ...pillPrices(pills.potential, 20),
  ...pillPrices(pills.ascension, 50),
]

const mainGoods = [
  ...permanentGoods(Shop.main, [
    [pills.advance.universal, 120],
    [pills.growth.universal, 120],
    [pills.potential.universal, 120],
    [items.soulPill, 40],
    [items.strengthStone, 10],
    [items.skinStone, 12],
    [items.rerollStone, 30],
    [items.godIron, 60],
    [items.fashionTrim, 50],
    [gemId(GemKind.attack, 1), 15],
    [gemId(GemKind.defence, 1), 15],
    [items.nectar, 10],
    [items.loveKnot, 30],
    [items.brotherScroll, 30],
    [items.petFood, 5],
    [items.monkeySoul, 200],
  ]),
  ...permanentGoods(Shop.main, hiddenPills, { isShow: false }),
  ...permanentGoods(Shop.main, [[items.luckyToken, 20]], { isShow: false }),
]

const boundDiamondGoods = permanentGoods(Shop.boundDiamonds, [
  [items.strengthStone, 12],
  [items.skinStone, 15],
  [items.rerollStone, 40],
  [pills.advance.universal, 150],
  [gemId(GemKind.attack, 1), 20],
  [gemId(GemKind.defence, 1), 20],
  [items.healingPotion, 2, 5],
])

const honourGoods = [
  ...permanentGoods(Shop.honour, [
    [items.soulPill, 300],
    [items.godIron, 500],
    [gemId(GemKind.critical, 2), 400],
    [gemId(GemKind.hit, 2), 400],
  ]),
  limitedOffer(Shop.honour, {
    templateId: items.goldenBox,
    price: 1000,
    oldPrice: 1500,
    limitBuyCount: 1,
    needLevel: 50,
  }),
]

/** The daily discounts. Each is offered on two weekdays, so there are two of them every day. */
const discounts = [
  { templateId: items.strengthStone, price: 5, oldPrice: 10, limitBuyCount: 20 },
  { templateId: items.skinStone, price: 6, oldPrice: 12, limitBuyCount: 20 },
  { templateId: pills.advance.universal, price: 80, oldPrice: 120, limitBuyCount: 10 },
  { templateId: gemId(GemKind.attack, 1), price: 8, oldPrice: 15, limitBuyCount: 10 },
  { templateId: items.soulPill, price: 20, oldPrice: 40, limitBuyCount: 5 },
  { templateId: items.godIron, price: 30, oldPrice: 60, limitBuyCount: 5 },
  { templateId: items.goldenBox, price: 88, oldPrice: 188, limitBuyCount: 2 },
].flatMap((offer, i) =>
  [i, i + 3].map(day => limitedOffer(Shop.discounts, { ...offer, ...ALWAYS, weekDay: (day % 7) + 1 })),
)

/** The tokens for the lucky treasure, which is open every day. */
const luckyTokens = limitedOffer(Shop.discounts, {
  templateId: items.luckyToken,
  price: 15,
  oldPrice: 20,
  limitBuyCount: 20,
  ...ALWAYS,
})

/** Goods with this `tagType` have a flag that calls them hot (火). */
const HOT_TAG_TYPE = 2

const LUCKY_BAGS = [
  { templateId: items.woodenBox, price: 10, oldPrice: 20 },
  { templateId: items.silverBox, price: 30, oldPrice: 60 },
  { templateId: items.luckyBag, price: 68, oldPrice: 88, tagType: HOT_TAG_TYPE },
]

/**
 * Each weekday one of these materials is offered beside the lucky bags. `oldPrice` is the price in the main shop. God
 * iron costs as much here as in the daily discounts.
 */
const MATERIAL_OFFERS = [
  { templateId: items.strengthStone, price: 8, oldPrice: 10 },
  { templateId: items.skinStone, price: 8, oldPrice: 12 },
  { templateId: items.godIron, price: 30, oldPrice: 60 },
]

const luckyBags = WEEKDAYS.flatMap(weekDay =>
  [...LUCKY_BAGS, MATERIAL_OFFERS[weekDay % MATERIAL_OFFERS.length]].map(bag =>
    limitedOffer(Shop.luckyBags, { ...bag, limitBuyCount: 5, ...ALWAYS, weekDay }),
  ),
)

/** Rings that are already strengthened. */
const rings = [1, 2, 3].map(tier => {
  const templateId = equipId(CategoryType.RING, tier)
  const count = 1
  const anyCareer = 0
  const strengthening = 5
  return makeGoods(
    ShopEquipTemplateInfo,
    Shop.equipment,
    { templateId, price: 100 * tier },
    { equip: [[templateId, count, anyCareer, strengthening, tier]] },
  )
})

/** The goods of a shop in the sky tower: permanent ones, and two more that change each weekday. */
const towerGoods = (shop: Shop, permanent: readonly Price[], daily: readonly Price[]) => [
  ...permanentGoods(shop, permanent),
  ...WEEKDAYS.flatMap(weekDay =>
    [0, 1].map(i => {
      const [templateId, price] = daily[(2 * weekDay + i) % daily.length]!
      return limitedOffer(shop, { templateId, price, oldPrice: price, limitBuyCount: 5, ...ALWAYS, weekDay })
    }),
  ),
]

const towerShops = [
  ...towerGoods(
    Shop.blackMarket,
    [
      [items.rerollStone, 50000],
      [items.soulPill, 80000],
    ],
    [
      [gemId(GemKind.attack, 2), 100000],
      [gemId(GemKind.critical, 2), 100000],
      [gemId(GemKind.hit, 2), 100000],
      [items.skinStone, 30000],
      [items.strengthStone, 20000],
    ],
  ),
  ...towerGoods(
    Shop.foreignGoods,
    [
      [items.godIron, 200000],
      [items.goldenBox, 300000],
    ],
    [
      [gemId(GemKind.attack, 3), 500000],
      [gemId(GemKind.critical, 3), 500000],
      [gemId(GemKind.hit, 3), 500000],
      [gemId(GemKind.defence, 3), 500000],
      [items.silverBox, 150000],
    ],
  ),
]

export default {
  shopTemplateList: [
    ...mainGoods,
    ...boundDiamondGoods,
    ...honourGoods,
    ...discounts,
    luckyTokens,
    ...luckyBags,
    ...rings,
    ...towerShops,
  ],
} satisfies Tables
