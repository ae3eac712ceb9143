import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

/** The tab of the club panel with the tree that nectar waters. */
const TREE_TAB = 6

export default {
  itemTemplateList: [
    itemRow(
      items.contribution,
      CategoryType.BANGGONG,
      '家族贡献',
      icons.contribution,
      '为家族出力所得，可修炼家族心法。',
      { quality: 2 },
    ),
    itemRow(items.nectar, CategoryType.XIANLU, '仙露', icons.nectar, '浇灌家族神树的甘露。', {
      quality: 3,
      use: openPanel('popupClubPanel', TREE_TAB),
    }),
  ],
} satisfies Tables
