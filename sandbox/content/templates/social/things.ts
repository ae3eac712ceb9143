import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

export default {
  itemTemplateList: [
    itemRow(items.loveKnot, CategoryType.TONGXINJIE, '同心结', icons.loveKnot, '红线编就，提升婚戒时使用。', {
      quality: 4,
      price: 5000,
      use: openPanel('popupXianYuanPanel'),
    }),
    itemRow(
      items.brotherScroll,
      CategoryType.JINLANPU,
      '金兰谱',
      icons.brotherScroll,
      '结义信物提升时使用。',
      {
        quality: 4,
        price: 5000,
        use: openPanel('popupOathPanel'),
      },
    ),
  ],
} satisfies Tables
