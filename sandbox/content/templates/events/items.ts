import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'

export default {
  itemTemplateList: [
    itemRow(items.goldIngot, {
      category: CategoryType.XUNBAO_GOLD,
      name: '金锭',
      icon: icons.goldIngot,
      about: '寻宝途中遍地的黄金，可出售换取铜币。',
      quality: 4,
      price: 5000,
    }),
    itemRow(items.demonSoul, {
      category: CategoryType.ACTIVITY,
      name: '妖之魂',
      icon: icons.demonSoul,
      about: '猎魔所得的妖魂，可兑换珍宝。',
      quality: 3,
    }),
    itemRow(items.devilSoul, {
      category: CategoryType.ACTIVITY,
      name: '魔之魂',
      icon: icons.devilSoul,
      about: '猎魔所得的魔魂，可兑换珍宝。',
      quality: 4,
    }),
    itemRow(items.palaceKey, {
      category: CategoryType.ACTIVITY,
      name: '天宫铜钥',
      icon: icons.bronzeKey,
      about: '打开天宫幻境中的铜宝箱。',
      quality: 3,
    }),
    itemRow(items.palaceGoldKey, {
      category: CategoryType.ACTIVITY,
      name: '天宫金钥',
      icon: icons.goldKey,
      about: '打开天宫幻境中的金宝箱。',
      quality: 5,
    }),
  ],
} satisfies Tables
