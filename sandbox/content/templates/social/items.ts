import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items, npcs } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../triggers'

export default {
  itemTemplateList: [
    itemRow(items.loveKnot, {
      category: CategoryType.TONGXINJIE,
      name: '同心结',
      icon: icons.loveKnot,
      about: `红线编就，提升婚戒时使用。\n${npcs.envoy.name}处的仙缘副本可得。`,
      quality: 4,
      price: 5000,
      use: openPanel('popupXianYuanPanel'),
    }),
    itemRow(items.brotherScroll, {
      category: CategoryType.JINLANPU,
      name: '金兰谱',
      icon: icons.brotherScroll,
      about: `结义信物提升时使用。\n${npcs.envoy.name}处的结义副本可得。`,
      quality: 4,
      price: 5000,
      use: openPanel('popupOathPanel'),
    }),
  ],
} satisfies Tables
