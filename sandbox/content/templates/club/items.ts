import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel, pages } from '../../triggers'

export default {
  itemTemplateList: [
    itemRow(items.contribution, {
      category: CategoryType.BANGGONG,
      name: '家族贡献',
      icon: icons.contribution,
      about: '为家族出力所得，可修炼家族心法。',
      quality: 2,
    }),
    itemRow(items.nectar, {
      category: CategoryType.XIANLU,
      name: '仙露',
      icon: icons.nectar,
      about: '浇灌家族神树的甘露。',
      quality: 3,
      use: openPanel('popupClubPanel', { page: pages.club.tree }),
    }),
  ],
} satisfies Tables
