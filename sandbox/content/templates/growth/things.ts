import { CategoryType } from '../../../../src/data/CategoryType'
import { icons, items } from '../../ids'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { thing } from '../../things'

export default {
  itemTemplateList: [
    thing(
      items.skinStone,
      CategoryType.HUNSHI,
      '外观魂石',
      icons.skinStone,
      '激活幻骑、幻宠、幻羽并升星之石。',
      {
        quality: 2,
        price: 200,
        use: openPanel('popupHuanRiderPanel'),
      },
    ),
    thing(items.godIron, CategoryType.HUNSHI, '神铁', icons.godIron, '天外陨铁，神兵升星不可或缺。', {
      quality: 4,
      use: openPanel('popupShenbingPanel'),
    }),
    thing(items.soulPill, CategoryType.HUNPODAN, '魂魄丹', icons.soulPill, '凝聚三魂七魄的仙丹。', {
      quality: 4,
      use: openPanel('popupHunPoPanel'),
    }),
    thing(
      items.atlasPage,
      CategoryType.HUNSHI,
      '图鉴残卷',
      icons.atlasPage,
      '神将的残卷，可激活图鉴并升星。',
      {
        quality: 4,
        use: openPanel('popupTujianPanel'),
      },
    ),
    thing(
      items.fairyCard,
      CategoryType.HUNSHI,
      '妖精卡',
      icons.fairyCard,
      '封着妖精倩影的灵卡，可激活妖精并升星。',
      {
        quality: 4,
        use: openPanel('popupYaoJing'),
      },
    ),
  ],
} satisfies Tables
