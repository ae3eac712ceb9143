import { PayTemplateInfo, PayType } from '../../../../src/data/templates/PayTemplateList'
import { VipTemplateInfo } from '../../../../src/data/templates/VipTemplateList'
import { copper } from '../../awards'
import { GemKind, gemId, items, pills } from '../../ids'
import { itemName } from '../../itemName'
import { properties } from '../../properties'
import { rows, type Tables } from '../../rows'

const DIAMONDS_PER_YUAN = 10
/** Packs with this `plat` bring a bonus with the first purchase, and have a mark that says so. */
const FIRST_BONUS_PLAT = 3

const diamondPacks = [6, 30, 98, 198, 328, 648].map((price, i) => ({
  id: i + 1,
  plat: FIRST_BONUS_PLAT,
  payType: PayType.diamonds,
  unit: `${price * DIAMONDS_PER_YUAN}钻石`,
  count: price * DIAMONDS_PER_YUAN,
  first_yuanbao: price * DIAMONDS_PER_YUAN,
  gift_yuanbao: Math.floor(price * Math.max(1, i) * 0.4),
  price,
  pic: String(i + 1),
  produceId: `diamonds.${price}`,
}))

/** Gift packs on three pages. Each page offers its cheaper pack first, and the dearer one after that purchase. */
const giftPacks = [
  { sort: 1, price: 6, award: [[items.strengthStone, 20]] },
  { sort: 1, price: 30, award: [[items.strengthStone, 120]] },
  { sort: 2, price: 30, award: [[pills.advance.universal, 60]] },
  { sort: 2, price: 98, award: [[pills.advance.universal, 220]] },
  { sort: 3, price: 98, award: [[items.godIron, 80]] },
  { sort: 3, price: 198, award: [[items.godIron, 180]] },
].map(({ sort, price, award }, i) => ({
  id: 100 + i,
  payType: PayType.gift + sort - 1,
  unit: '专属礼包',
  price,
  sort,
  pic: String(sort),
  descript: [
    `${price * DIAMONDS_PER_YUAN}钻石`,
    ...award.map(([thing, count]) => `${itemName(thing)}×${count}`),
  ].join('，'),
  award,
  showAwardList: award,
  limitCount: 1,
  oldPrice: price * 3,
  beginDay: 0,
  endDay: 9999,
}))

const payRows = rows(PayTemplateInfo, [
  ...diamondPacks,
  {
    id: 10,
    payType: PayType.monthCard,
    unit: '月卡',
    count: 250,
    price: 30,
    pic: '7',
    produceId: 'monthcard.30',
    descript: '三十天里每天都有好礼。',
  },
  ...giftPacks,
])

/** The total of payments that each VIP level requires, in tenths of a yuan. */
const VIP_POINTS = [60, 300, 980, 2000, 5000, 10000, 20000, 50000, 100000, 200000, 350000, 500000]

/**
 * The VIP privileges of a level, in the order of their ids: copper, experience, honour, hit points, defence, attack,
 * and the pet's attack.
 */
function privileges(level: number) {
  const gains = [5, 5, 3, 800, 60, 80, level > 3 ? 60 : 0]
  return gains.map((gain, i) => [i + 1, gain * level])
}

const vipRows = rows(
  VipTemplateInfo,
  VIP_POINTS.map((maxExp, i) => {
    const level = i + 1
    return {
      level,
      show: privileges(level),
      propAdd: properties({ life: 800 * level, defence: 60 * level, attack: 80 * level }),
      maxExp,
      awardList: [
        [items.boundDiamond, 100 * level],
        [pills.advance.universal, 10 * level],
        [gemId(GemKind.attack, Math.min(3, 1 + Math.floor(level / 4))), level],
        copper(50000 * level),
      ],
    }
  }),
)

export default {
  payTemplateList: payRows,
  vipTemplateList: vipRows,
} satisfies Tables
