import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'

export default {
  itemTemplateList: [
    itemRow(
      items.goldIngot,
      CategoryType.XUNBAO_GOLD,
      '金锭',
      icons.goldIngot,
      '寻宝途中遍地的黄金，可出售换取铜币。',
      {
        quality: 4,
        price: 5000,
      },
    ),
    itemRow(
      items.demonSoul,
      CategoryType.ACTIVITY,
      '妖之魂',
      icons.demonSoul,
      '猎魔所得的妖魂，可兑换珍宝。',
      {
        quality: 3,
      },
    ),
    itemRow(
      items.devilSoul,
      CategoryType.ACTIVITY,
      '魔之魂',
      icons.devilSoul,
      '猎魔所得的魔魂，可兑换珍宝。',
      {
        quality: 4,
      },
    ),
    itemRow(items.palaceKey, CategoryType.ACTIVITY, '天宫铜钥', icons.bronzeKey, '打开天宫幻境中的铜宝箱。', {
      quality: 3,
    }),
    itemRow(
      items.palaceGoldKey,
      CategoryType.ACTIVITY,
      '天宫金钥',
      icons.goldKey,
      '打开天宫幻境中的金宝箱。',
      {
        quality: 5,
      },
    ),
  ],
} satisfies Tables
