import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

export default {
  itemTemplateList: [
    itemRow(items.petFood, CategoryType.ACTIVITY, '灵宠口粮', icons.petFood, '仙园里的灵宠最爱吃这个。', {
      quality: 3,
      use: openPanel('popupHome'),
    }),
    itemRow(
      items.pillEssence,
      CategoryType.ACTIVITY,
      '丹药精华',
      icons.pillEssence,
      '灵芝凝成的精华，可炼潜能丹与成长丹。',
      {
        quality: 3,
        use: openPanel('popupHomeLiandan'),
      },
    ),
    itemRow(
      items.stoneShards,
      CategoryType.ACTIVITY,
      '强化石碎片',
      icons.stoneShards,
      '紫玉参根下的碎石，可炼成强化石。',
      {
        quality: 3,
        use: openPanel('popupHomeLiandan'),
      },
    ),
    itemRow(
      items.gemShards,
      CategoryType.ACTIVITY,
      '宝石碎片',
      icons.gemShards,
      '赤焰莲中的晶屑，可炼成宝石。',
      {
        quality: 3,
        use: openPanel('popupHomeLiandan'),
      },
    ),
  ],
} satisfies Tables
