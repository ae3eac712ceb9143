import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { thing } from '../../things'

export default {
  itemTemplateList: [
    thing(items.luckyToken, CategoryType.ACTIVITY, '寻宝密令', icons.luckyToken, '凭此令可参加幸运寻宝。', {
      quality: 4,
      use: openPanel('popupLuckyTresurePanel'),
    }),
  ],
} satisfies Tables
