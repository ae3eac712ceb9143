import { CategoryType } from '../../../../src/data/CategoryType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { advanceEquipId, icons, pillIcon, pills } from '../../ids'
import { itemRow } from '../../itemRow'
import type { Tables } from '../../rows'
import { openPanel } from '../../steps'

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

const { JINJIEDAN, CHENGZHANGDAN, QIANNENG, FEISHENG } = CategoryType

/** The companions in the order of `CategoryType`, with the tab of the companion window. */
const PILL_TYPES = [
  ['仙宠', 2],
  ['坐骑', 1],
  ['足迹', 4],
  ['飞羽', 3],
  ['法宝', 5],
  ['阵灵', 6],
  ['神剑', 7],
] as const

const PILL_KINDS = [
  {
    ids: pills.advance,
    categories: JINJIEDAN,
    name: '进阶丹',
    icon: icons.advancePill,
    use: '提升其品阶',
    gain: [],
  },
  {
    ids: pills.growth,
    categories: CHENGZHANGDAN,
    name: '成长丹',
    icon: icons.growthPill,
    use: '永久增加攻击与防御',
    gain: [0, 0, PU_GONG, 30, PU_FANG, 20],
  },
  {
    ids: pills.potential,
    categories: QIANNENG,
    name: '潜能丹',
    icon: icons.potentialPill,
    use: '永久增加生命与暴击',
    gain: [0, 0, SHENG_MING, 300, BAO_JI, 5],
  },
  {
    ids: pills.ascension,
    categories: FEISHENG,
    name: '飞升丹',
    icon: icons.ascensionPill,
    use: '与进阶丹一同助其飞升',
    gain: [],
  },
]

const pillRows = PILL_KINDS.flatMap(({ ids, categories, name, icon, use, gain }) =>
  PILL_TYPES.map(([type, place], i) =>
    itemRow(ids[i]!, categories[i]!, `${type}${name}`, pillIcon(icon, i), `${type}专用，可${use}。`, {
      quality: 3,
      price: 300,
      propertys: [...gain],
      use: openPanel('popupWaiguanPanel', place),
    }),
  ),
)

/** Universal pills are boxes that contain one pill for each companion. */
const pillBoxRows = PILL_KINDS.map(({ ids, name, icon }) =>
  itemRow(ids[PILL_TYPES.length]!, CategoryType.BOX, `通用${name}`, icon, `打开可得七种${name}各一枚。`, {
    quality: 3,
    price: 300,
    batch: true,
  }),
)

const ADVANCE_EQUIPMENT = [
  [200, '仙宠', ['项圈', '银铃', '护甲', '利爪'], icons.petCollar],
  [210, '坐骑', ['鞍鞯', '缰绳', '兽铠', '踏云蹄'], icons.mountSaddle],
  [220, '足迹', ['云纹', '灵珠', '莲印', '星辉'], icons.footCloud],
  [230, '飞羽', ['翎羽', '翼骨', '宝珠', '飘带'], icons.wingFeather],
  [240, '法宝', ['宝镜', '玉玺', '葫芦', '魂灯'], icons.treasureMirror],
  [250, '阵灵', ['阵旗', '阵盘', '灵珠', '符箓'], icons.spiritFlag],
  [260, '神剑', ['剑锋', '剑柄', '剑穗', '剑鞘'], icons.bladeEdge],
] as const

/** How the combat power of a piece is split among properties, in percent, for each of the four slots. */
const PROPERTY_SHARES = [
  [PU_GONG, 60, BAO_JI, 40],
  [PU_FANG, 60, JIAN_REN, 40],
  [SHENG_MING, 60, SHAN_BI, 40],
  [PU_GONG, 60, MING_ZHONG, 40],
] as const

const advanceEquipRows = ADVANCE_EQUIPMENT.flatMap(([base, type, names, icon]) =>
  names.map((name, i) =>
    itemRow(advanceEquipId(base + i + 1), base + i + 1, type + name, icon + i, `${type}所用的装备。`, {
      propertys: [0, 0, ...PROPERTY_SHARES[i]!],
    }),
  ),
)

export default { itemTemplateList: [...pillRows, ...pillBoxRows, ...advanceEquipRows] } satisfies Tables
