import { CategoryType } from '../../../../src/data/CategoryType'
import { blessings } from '../../blessings'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel, pages } from '../../triggers'

const blessingNames = { peace: '国泰福', plenty: '民安福', reunion: '团圆福', fortune: '吉祥福' }
const blessingIcons = {
  peace: icons.peaceBlessing,
  plenty: icons.plentyBlessing,
  reunion: icons.reunionBlessing,
  fortune: icons.fortuneBlessing,
}

const blessingRows = (Object.keys(blessings) as (keyof typeof blessings)[]).map(kind =>
  itemRow(blessings[kind], {
    category: CategoryType.ACTIVITY,
    name: blessingNames[kind],
    icon: blessingIcons[kind],
    about: '佳节的祝福。领取在线奖励可得，在集福活动中可换取好礼。',
    quality: 3,
    use: openPanel('popupHoliday', { page: pages.holiday.blessings }),
  }),
)

export default {
  itemTemplateList: [
    itemRow(items.luckyToken, {
      category: CategoryType.ACTIVITY,
      name: '寻宝密令',
      icon: icons.luckyToken,
      about: '凭此令可参加幸运寻宝。',
      quality: 4,
      use: openPanel('popupLuckyTresurePanel'),
    }),
    ...blessingRows,
  ],
} satisfies Tables
