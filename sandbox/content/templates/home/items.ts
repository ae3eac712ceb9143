import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../triggers'

export default {
  itemTemplateList: [
    itemRow(items.petFood, {
      category: CategoryType.ACTIVITY,
      name: '灵宠口粮',
      icon: icons.petFood,
      about: '仙园里的灵宠最爱吃这个。',
      quality: 3,
      use: openPanel('popupHome'),
    }),
    itemRow(items.pillEssence, {
      category: CategoryType.ACTIVITY,
      name: '丹药精华',
      icon: icons.pillEssence,
      about: '灵芝凝成的精华，可炼潜能丹与成长丹。',
      quality: 3,
      use: openPanel('popupHomeLiandan'),
    }),
    itemRow(items.stoneShards, {
      category: CategoryType.ACTIVITY,
      name: '强化石碎片',
      icon: icons.stoneShards,
      about: '紫玉参根下的碎石，可炼成强化石。',
      quality: 3,
      use: openPanel('popupHomeLiandan'),
    }),
    itemRow(items.gemShards, {
      category: CategoryType.ACTIVITY,
      name: '宝石碎片',
      icon: icons.gemShards,
      about: '赤焰莲中的晶屑，可炼成宝石。',
      quality: 3,
      use: openPanel('popupHomeLiandan'),
    }),
  ],
} satisfies Tables
