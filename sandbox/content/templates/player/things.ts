import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

export default {
  itemTemplateList: [
    itemRow(items.experience, CategoryType.EXP, '经验', icons.experience, '修行所得的感悟。', {
      propertys: [1],
    }),
    itemRow(items.copper, CategoryType.COPPER, '铜币', icons.copper, '仙界通行的钱币。', { propertys: [1] }),
    itemRow(items.diamond, CategoryType.ZUANSHI, '钻石', icons.diamond, '稀有的灵石，可在商城中换取珍宝。', {
      quality: 4,
    }),
    itemRow(
      items.boundDiamond,
      CategoryType.BINDZUANSHI,
      '绑定钻石',
      icons.boundDiamond,
      '只认一位主人的灵石。',
      {
        quality: 3,
      },
    ),
    itemRow(items.honour, CategoryType.RONGYU, '荣誉', icons.honour, '战场上赢得的名声。', { quality: 2 }),
    itemRow(
      items.strengthStone,
      CategoryType.QIANGHUASHI,
      '强化石',
      icons.strengthStone,
      '蕴含金铁之气的矿石，强化装备时使用。',
      { quality: 3, price: 200, use: openPanel('popupQianghuaPanel') },
    ),
    itemRow(
      items.fashionTrim,
      CategoryType.HUNSHI,
      '时装饰件',
      icons.fashionTrim,
      '珠玉丝绦，集齐5件可激活一套时装，多余的可用于升星。',
      {
        quality: 3,
        use: openPanel('popupFashionPanel'),
      },
    ),
    itemRow(
      items.washStone,
      CategoryType.DUIHUAN,
      '洗炼石',
      icons.washStone,
      '使用后，身上星级最低的一条洗炼属性增加一星。',
      { quality: 3, price: 500, batch: true },
    ),
    itemRow(
      items.healingPotion,
      CategoryType.ACTIVITY,
      '回春散',
      icons.healingPotion,
      '服下后恢复大量生命。',
      {
        price: 50,
      },
    ),
    itemRow(
      items.titleScroll,
      CategoryType.CHENGHAO,
      '称号金册',
      icons.titleScroll,
      '记载着一个响亮的称号。',
      {
        quality: 5,
        use: openPanel('popupTitlePanel'),
      },
    ),
    itemRow(
      items.woodenBox,
      CategoryType.BOX,
      '木匣',
      icons.woodenBox,
      '寻常木匣，内有铜币×500、回春散×3、强化石×2。',
      {
        batch: true,
      },
    ),
    itemRow(
      items.silverBox,
      CategoryType.BOX,
      '银匣',
      icons.silverBox,
      '雕花银匣，内有强化石×8、外观魂石×5、洗炼石×1。',
      {
        quality: 3,
        batch: true,
      },
    ),
    itemRow(
      items.goldenBox,
      CategoryType.BOX,
      '金匣',
      icons.goldenBox,
      '霞光隐现的金匣，内有绑定钻石×50、神铁×3、2级攻击宝石×1、2级防御宝石×1。',
      {
        quality: 5,
        batch: true,
      },
    ),
    itemRow(
      items.gearBox,
      CategoryType.BOX,
      '装备宝箱',
      icons.gearBox,
      '世界BOSS守护的宝箱，里面有两件赤焰装备。',
      {
        quality: 4,
        batch: true,
      },
    ),
    // Without `batch`, because each bag also starts a blessing
    itemRow(
      items.luckyBag,
      CategoryType.BOX,
      '福袋',
      icons.luckyBag,
      '内有钻石×8、魂魄丹×2，打开时还能为众人赐福。',
      { quality: 4 },
    ),
  ],
} satisfies Tables
