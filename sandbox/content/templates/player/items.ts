import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../triggers'

export default {
  itemTemplateList: [
    itemRow(items.experience, {
      category: CategoryType.EXP,
      name: '经验',
      icon: icons.experience,
      about: '修行所得的感悟。',
      amountPerItem: 1,
    }),
    itemRow(items.copper, {
      category: CategoryType.COPPER,
      name: '铜币',
      icon: icons.copper,
      about: '仙界通行的钱币。',
      amountPerItem: 1,
    }),
    itemRow(items.diamond, {
      category: CategoryType.ZUANSHI,
      name: '钻石',
      icon: icons.diamond,
      about: '稀有的灵石，可在商城中换取珍宝。',
      quality: 4,
    }),
    itemRow(items.boundDiamond, {
      category: CategoryType.BINDZUANSHI,
      name: '绑定钻石',
      icon: icons.boundDiamond,
      about: '只认一位主人的灵石。',
      quality: 3,
    }),
    itemRow(items.honour, {
      category: CategoryType.RONGYU,
      name: '荣誉',
      icon: icons.honour,
      about: '战场上赢得的名声。',
      quality: 2,
    }),
    itemRow(items.strengthStone, {
      category: CategoryType.QIANGHUASHI,
      name: '强化石',
      icon: icons.strengthStone,
      about: '蕴含金铁之气的矿石，强化装备时使用。“修仙之路”副本掉落。',
      quality: 3,
      price: 200,
      use: openPanel('popupQianghuaPanel'),
    }),
    itemRow(items.fashionTrim, {
      category: CategoryType.HUNSHI,
      name: '时装饰件',
      icon: icons.fashionTrim,
      about: '珠玉丝绦，集齐5件可激活一套时装，多余的可用于升星。',
      quality: 3,
      use: openPanel('popupFashionPanel'),
    }),
    itemRow(items.rerollStone, {
      category: CategoryType.DUIHUAN,
      name: '洗炼石',
      icon: icons.rerollStone,
      about: '使用后，身上星级最低的一条洗炼属性增加一星。',
      quality: 3,
      price: 500,
      canBatchUse: true,
    }),
    itemRow(items.healingPotion, {
      category: CategoryType.ACTIVITY,
      name: '回春散',
      icon: icons.healingPotion,
      about: '服下后恢复大量生命。',
      price: 50,
    }),
    itemRow(items.titleScroll, {
      category: CategoryType.CHENGHAO,
      name: '称号金册',
      icon: icons.titleScroll,
      about: '记载着仙界所有的称号，翻开便知如何获得。',
      quality: 5,
      use: openPanel('popupTitlePanel'),
    }),
    itemRow(items.woodenBox, {
      category: CategoryType.BOX,
      name: '木匣',
      icon: icons.woodenBox,
      about: '寻常的木匣，内有铜币×500、回春散×3、强化石×2。',
      canBatchUse: true,
    }),
    itemRow(items.silverBox, {
      category: CategoryType.BOX,
      name: '银匣',
      icon: icons.silverBox,
      about: '雕花银匣，内有强化石×8、外观魂石×5、洗炼石×1。',
      quality: 3,
      canBatchUse: true,
    }),
    itemRow(items.goldenBox, {
      category: CategoryType.BOX,
      name: '金匣',
      icon: icons.goldenBox,
      about: '霞光隐现的金匣，内有神铁×3、绑定钻石×50、2级攻击宝石×1、2级防御宝石×1。',
      quality: 5,
      canBatchUse: true,
    }),
    itemRow(items.gearBox, {
      category: CategoryType.BOX,
      name: '装备宝箱',
      icon: icons.gearBox,
      about: '世界BOSS守护的宝箱，里面有两件赤焰装备。',
      quality: 4,
      canBatchUse: true,
    }),
    // Without `canBatchUse`, because each bag also starts a blessing
    itemRow(items.luckyBag, {
      category: CategoryType.BOX,
      name: '福袋',
      icon: icons.luckyBag,
      about: '内有钻石×8、魂魄丹×2，打开时还能为众人赐福。',
      quality: 4,
    }),
  ],
} satisfies Tables
