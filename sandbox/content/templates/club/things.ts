import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { thing } from '../../things'

/** Of the club. */
const TREE_PAGE = 6

export default {
  itemTemplateList: [
    thing(
      items.contribution,
      CategoryType.BANGGONG,
      '家族贡献',
      icons.contribution,
      '为家族出力所得，可修炼家族心法。',
      { quality: 2 },
    ),
    thing(items.nectar, CategoryType.XIANLU, '仙露', icons.nectar, '浇灌家族神树的甘露。', {
      quality: 3,
      use: openPanel('popupClubPanel', TREE_PAGE),
    }),
  ],
} satisfies Tables
