import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { thing } from '../../things'

export default {
  itemTemplateList: [
    thing(items.loveKnot, CategoryType.TONGXINJIE, '同心结', icons.loveKnot, '红线编就，提升婚戒时使用。', {
      quality: 4,
      price: 5000,
      use: openPanel('popupXianYuanPanel'),
    }),
    thing(items.brotherScroll, CategoryType.JINLANPU, '金兰谱', icons.brotherScroll, '结义信物提升时使用。', {
      quality: 4,
      price: 5000,
      use: openPanel('popupOathPanel'),
    }),
  ],
} satisfies Tables
