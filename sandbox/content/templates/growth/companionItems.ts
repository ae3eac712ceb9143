import { CategoryType } from '../../../../src/data/CategoryType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { companions, companionsByWeekday } from '../../companions'
import { type CompanionKind, companionEquipId, companionKinds, icons, pillIcon, pills } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../triggers'

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

type Properties = readonly (readonly [id: number, value: number])[]

interface PillKind {
  ids: (typeof pills)[keyof typeof pills]
  /** The item category for each companion. */
  categories: readonly number[]
  name: string
  icon: number
  /** What the pill does, for the text of its tip. */
  effect: string
  /** Where players get the pill without paying, for the text of its tip. */
  source(kind: CompanionKind): string
  /** The properties that each pill adds permanently. */
  properties?: Properties
}

const copySource = (kind: CompanionKind) =>
  `每周${'一二三四五六日'[companionsByWeekday.indexOf(kind)]}的“外观进阶”副本掉落`

const PILL_KINDS: readonly PillKind[] = [
  {
    ids: pills.advance,
    categories: CategoryType.JINJIEDAN,
    name: '进阶丹',
    icon: icons.advancePill,
    effect: '提升其品阶',
    source: copySource,
  },
  {
    ids: pills.growth,
    categories: CategoryType.CHENGZHANGDAN,
    name: '成长丹',
    icon: icons.growthPill,
    effect: '永久增加攻击与防御',
    source: kind => `${copySource(kind)}，仙园也能炼制`,
    properties: [
      [PU_GONG, 30],
      [PU_FANG, 20],
    ],
  },
  {
    ids: pills.potential,
    categories: CategoryType.QIANNENG,
    name: '潜能丹',
    icon: icons.potentialPill,
    effect: '永久增加生命与暴击',
    source: () => '仙园可以炼制',
    properties: [
      [SHENG_MING, 300],
      [BAO_JI, 5],
    ],
  },
  {
    ids: pills.ascension,
    categories: CategoryType.FEISHENG,
    name: '飞升丹',
    icon: icons.ascensionPill,
    effect: '与进阶丹一同助其飞升',
    source: copySource,
  },
]

const pillRows = PILL_KINDS.flatMap(({ ids, categories, name, icon, effect, source, properties }) =>
  companionKinds.map((kind, i) => {
    const { name: owner, page } = companions[kind]
    return itemRow(ids[kind], {
      category: categories[i]!,
      name: `${owner}${name}`,
      icon: pillIcon(icon, i),
      about: `${owner}专用，可${effect}。${source(kind)}。`,
      quality: 3,
      price: 300,
      properties,
      use: openPanel('popupWaiguanPanel', { page }),
    })
  }),
)

/** Universal pills are boxes that contain one pill for each companion. */
const pillBoxRows = PILL_KINDS.map(({ ids, name, icon }) =>
  itemRow(ids.universal, {
    category: CategoryType.BOX,
    name: `通用${name}`,
    icon,
    about: `打开可得七种${name}各一枚。`,
    quality: 3,
    price: 300,
    canBatchUse: true,
  }),
)

/** The names of each companion's pieces, and the icon of the first piece. The icons of the others follow it. */
const COMPANION_EQUIPMENT = {
  pet: { names: ['项圈', '银铃', '护甲', '利爪'], firstIcon: icons.petCollar },
  mount: { names: ['鞍鞯', '缰绳', '兽铠', '踏云蹄'], firstIcon: icons.mountSaddle },
  footprints: { names: ['云纹', '灵珠', '莲印', '星辉'], firstIcon: icons.footCloud },
  wings: { names: ['翎羽', '翼骨', '宝珠', '飘带'], firstIcon: icons.wingFeather },
  treasure: { names: ['宝镜', '玉玺', '葫芦', '魂灯'], firstIcon: icons.treasureMirror },
  spirit: { names: ['阵旗', '阵盘', '灵珠', '符箓'], firstIcon: icons.spiritFlag },
  sword: { names: ['剑锋', '剑柄', '剑穗', '剑鞘'], firstIcon: icons.bladeEdge },
}

/** How the combat power of a piece is split among properties, in percent, for each of the four slots. */
const PROPERTY_SHARES: readonly Properties[] = [
  [
    [PU_GONG, 60],
    [BAO_JI, 40],
  ],
  [
    [PU_FANG, 60],
    [JIAN_REN, 40],
  ],
  [
    [SHENG_MING, 60],
    [SHAN_BI, 40],
  ],
  [
    [PU_GONG, 60],
    [MING_ZHONG, 40],
  ],
]

const companionEquipRows = companionKinds.flatMap(kind => {
  const { name: owner, type } = companions[kind]
  const { names, firstIcon } = COMPANION_EQUIPMENT[kind]
  return names.map((name, i) =>
    itemRow(companionEquipId(kind, i + 1), {
      category: CategoryType.getAdvanceEquipCategoryId(type, i + 1),
      name: `${owner}${name}`,
      icon: firstIcon + i,
      about: `${owner}所用的装备。`,
      properties: PROPERTY_SHARES[i],
    }),
  )
})

export default { itemTemplateList: [...pillRows, ...pillBoxRows, ...companionEquipRows] } satisfies Tables
