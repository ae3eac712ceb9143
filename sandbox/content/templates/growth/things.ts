import { CategoryType } from '../../../../src/data/CategoryType'
import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import type { FashionTemplateInfo } from '../../../../src/data/templates/FashionTemplateList'
import { icons, items, soulIcon, soulStone } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'
import { atlasCards, fairies } from './fashions'

function soulStoneRow({ templateId, name }: FashionTemplateInfo, icon: number, use: TriggerInfo) {
  const about = `封着${name}的魂魄，可激活其图鉴并升星。`
  return itemRow(soulStone(templateId), CategoryType.HUNSHI, `${name}魂石`, icon, about, { quality: 4, use })
}

export default {
  itemTemplateList: [
    itemRow(
      items.skinStone,
      CategoryType.HUNSHI,
      '外观魂石',
      icons.skinStone,
      '集齐5枚可激活一款幻骑、幻宠或幻羽，多余的可用于升星。',
      {
        quality: 3,
        price: 200,
        use: openPanel('popupHuanRiderPanel'),
      },
    ),
    itemRow(
      items.monkeySoul,
      CategoryType.HUNSHI,
      '齐天大圣魂石',
      icons.monkeySoul,
      '封着齐天大圣的魂魄，集齐5枚可激活这只幻宠，多余的可用于升星。',
      { quality: 5, use: openPanel('popupHuanPetPanel') },
    ),
    itemRow(items.godIron, CategoryType.HUNSHI, '神铁', icons.godIron, '天外陨铁，神兵升星不可或缺。', {
      quality: 4,
      use: openPanel('popupShenbingPanel'),
    }),
    itemRow(
      items.soulPill,
      CategoryType.HUNPODAN,
      '魂魄丹',
      icons.soulPill,
      '凝聚三魂七魄的仙丹，炼魂时使用。',
      {
        quality: 4,
        use: openPanel('popupHunPoPanel'),
      },
    ),
    itemRow(items.atlasPage, CategoryType.BOX, '图鉴残卷', icons.atlasPage, '打开可得每张图鉴的魂石一枚。', {
      quality: 4,
      batch: true,
    }),
    itemRow(items.fairyCard, CategoryType.BOX, '妖精卡', icons.fairyCard, '打开可得每位妖精的魂石一枚。', {
      quality: 4,
      batch: true,
    }),
    ...atlasCards.map((card, i) => soulStoneRow(card, soulIcon(i), openPanel('popupTujianPanel'))),
    ...fairies.map((card, i) =>
      soulStoneRow(card, soulIcon(atlasCards.length + i), openPanel('popupYaoJing')),
    ),
  ],
} satisfies Tables
