import { CategoryType } from '../../../../src/data/CategoryType'
import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import type { FashionTemplateInfo } from '../../../../src/data/templates/FashionTemplateList'
import { icons, items, soulIcon, soulStoneId } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../triggers'
import { atlasCards, fairies } from './fashions'

function soulStoneRow({ templateId, name }: FashionTemplateInfo, icon: number, use: TriggerInfo) {
  const about = `封着${name}的魂魄，可激活其图鉴并升星。`
  return itemRow(soulStoneId(templateId), {
    category: CategoryType.HUNSHI,
    name: `${name}魂石`,
    icon,
    about,
    quality: 4,
    use,
  })
}

export default {
  itemTemplateList: [
    itemRow(items.skinStone, {
      category: CategoryType.HUNSHI,
      name: '外观魂石',
      icon: icons.skinStone,
      about:
        '集齐5枚可激活一款幻骑、幻宠或幻羽，多余的可用于升星。激活齐天大圣须用齐天大圣魂石。“强化材料”副本掉落。',
      quality: 3,
      price: 200,
      use: openPanel('popupHuanRiderPanel'),
    }),
    itemRow(items.monkeySoul, {
      category: CategoryType.HUNSHI,
      name: '齐天大圣魂石',
      icon: icons.monkeySoul,
      about: '封着齐天大圣的魂魄，集齐5枚可激活这只幻宠，多余的可用于升星。',
      quality: 5,
      use: openPanel('popupHuanPetPanel'),
    }),
    itemRow(items.godIron, {
      category: CategoryType.HUNSHI,
      name: '神铁',
      icon: icons.godIron,
      about: '天外陨铁，神兵升星不可或缺。商城可用荣誉兑换。',
      quality: 4,
      use: openPanel('popupShenbingPanel'),
    }),
    itemRow(items.soulPill, {
      category: CategoryType.HUNPODAN,
      name: '魂魄丹',
      icon: icons.soulPill,
      about: '凝聚三魂七魄的仙丹，炼魂时使用。“守护仙子”副本掉落。',
      quality: 4,
      use: openPanel('popupHunPoPanel'),
    }),
    itemRow(items.atlasPage, {
      category: CategoryType.BOX,
      name: '图鉴残卷',
      icon: icons.atlasPage,
      about: '打开可得每张图鉴的魂石一枚。',
      quality: 4,
      canBatchUse: true,
    }),
    itemRow(items.fairyCard, {
      category: CategoryType.BOX,
      name: '妖精卡',
      icon: icons.fairyCard,
      about: '打开可得每位妖精的魂石一枚。',
      quality: 4,
      canBatchUse: true,
    }),
    ...atlasCards.map((card, i) => soulStoneRow(card, soulIcon(i), openPanel('popupTujianPanel'))),
    ...fairies.map((card, i) =>
      soulStoneRow(card, soulIcon(atlasCards.length + i), openPanel('popupYaoJing')),
    ),
  ],
} satisfies Tables
