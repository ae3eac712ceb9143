import { CategoryType } from '../../../../src/data/CategoryType'
import { blessings } from '../../blessings'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

const names = { peace: '国泰福', plenty: '民安福', reunion: '团圆福', fortune: '吉祥福' }
const pictures = {
  peace: icons.peaceBlessing,
  plenty: icons.plentyBlessing,
  reunion: icons.reunionBlessing,
  fortune: icons.fortuneBlessing,
}

const blessingRows = (Object.keys(blessings) as (keyof typeof blessings)[]).map(kind =>
  itemRow(
    blessings[kind],
    CategoryType.ACTIVITY,
    names[kind],
    pictures[kind],
    '佳节的祝福。领取在线奖励可得，在集福活动中可换取好礼。',
    { quality: 3, use: openPanel('popupHoliday', 1) },
  ),
)

export default {
  itemTemplateList: [
    itemRow(items.luckyToken, CategoryType.ACTIVITY, '寻宝密令', icons.luckyToken, '凭此令可参加幸运寻宝。', {
      quality: 4,
      use: openPanel('popupLuckyTresurePanel'),
    }),
    ...blessingRows,
  ],
} satisfies Tables
