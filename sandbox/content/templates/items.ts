import { CategoryType } from '../../../src/data/CategoryType'
import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import type { TriggerInfo } from '../../../src/data/TriggerInfo'
import { EquipTemplateInfo } from '../../../src/data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../../src/data/templates/ItemTemplateInfo'
import { filled } from '../../../src/net/wire'
import { advanceEquipId, equipId, figurePictures, gemId, icons, items, pills } from '../ids'
import { rows } from '../rows'
import { openPanel } from '../steps'
import { describe } from '../texts/describe'

const COPPER = 3
/** How many levels of the player a tier of equipment serves. */
const TIER_LEVELS = 20

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

interface Thing {
  quality?: number
  price?: number
  /** Using it opens where it is used. */
  use?: TriggerInfo
  batch?: boolean
  propertys?: number[]
}

function thing(
  templateId: number,
  categoryId: number,
  name: string,
  iconPath: number,
  about: string,
  { quality = 1, price = 0, use, batch = false, propertys = [] }: Thing = {},
) {
  return filled(ItemTemplateInfo, {
    templateId,
    categoryId,
    name,
    iconPath,
    quality,
    propertys,
    sellPrice: price,
    sellType: COPPER,
    triggers: use ? [use] : [],
    canBatchUse: batch,
    descriptionKey: describe(`item${templateId}`, about),
  })
}

// ---- money and what is used up

const { BOX, COPPER: COPPER_THING, EXP, RONGYU, BANGGONG, ZUANSHI, BINDZUANSHI } = CategoryType
const { DIAOLUOCOPPER: LOOSE_COPPER, XUNBAO_GOLD: TREASURE_GOLD } = CategoryType

const things = [
  thing(items.experience, EXP, '经验', icons.experience, '修行所得的感悟。', { propertys: [1] }),
  thing(items.copper, COPPER_THING, '铜币', icons.copper, '仙界通行的钱币。', { propertys: [1] }),
  thing(items.diamond, ZUANSHI, '钻石', icons.diamond, '稀有的灵石，可在商城中换取珍宝。', { quality: 4 }),
  thing(items.boundDiamond, BINDZUANSHI, '绑定钻石', icons.boundDiamond, '只认一位主人的灵石。', {
    quality: 3,
  }),
  thing(items.honour, RONGYU, '荣誉', icons.honour, '战场上赢得的名声。', { quality: 2 }),
  thing(items.looseCopper, LOOSE_COPPER, '散落的铜币', icons.copper, '拾起来便是你的。', { propertys: [1] }),
  thing(items.goldIngot, TREASURE_GOLD, '金锭', icons.goldIngot, '寻宝途中遍地的黄金。', { quality: 4 }),
  thing(items.contribution, BANGGONG, '家族贡献', icons.contribution, '为家族出力的凭证。', { quality: 2 }),

  thing(
    items.strengthStone,
    CategoryType.QIANGHUASHI,
    '强化石',
    icons.strengthStone,
    '蕴含金铁之气的矿石，强化装备时使用。',
    { quality: 2, price: 200, use: openPanel('popupQianghuaPanel') },
  ),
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
  thing(
    items.fashionTrim,
    CategoryType.HUNSHI,
    '时装饰件',
    icons.fashionTrim,
    '珠玉丝绦，激活时装并升星时使用。',
    {
      quality: 3,
      use: openPanel('popupFashionPanel'),
    },
  ),
  thing(items.godIron, CategoryType.HUNSHI, '神铁', icons.godIron, '天外陨铁，神兵升星不可或缺。', {
    quality: 4,
    use: openPanel('popupShenbingPanel'),
  }),
  thing(items.washStone, CategoryType.DUIHUAN, '洗炼石', icons.washStone, '洗去装备旧有的灵纹，重新凝练。', {
    quality: 3,
    price: 500,
  }),
  thing(items.soulPill, CategoryType.HUNPODAN, '魂魄丹', icons.soulPill, '凝聚三魂七魄的仙丹。', {
    quality: 4,
    use: openPanel('popupHunPoPanel'),
  }),
  thing(items.nectar, CategoryType.XIANLU, '仙露', icons.nectar, '浇灌家族神树的甘露。', {
    quality: 2,
    use: openPanel('popupClubPanel'),
  }),
  thing(items.loveKnot, CategoryType.TONGXINJIE, '同心结', icons.loveKnot, '红线编就，提升婚戒时使用。', {
    quality: 4,
    use: openPanel('popupXianYuanPanel'),
  }),
  thing(items.brotherScroll, CategoryType.JINLANPU, '金兰谱', icons.brotherScroll, '结义信物提升时使用。', {
    quality: 4,
    use: openPanel('popupOathPanel'),
  }),
  thing(items.speaker, CategoryType.ACTIVITY, '传音螺', icons.speaker, '一语传遍仙界的海螺。', {
    quality: 2,
  }),
  thing(items.healingPotion, CategoryType.ACTIVITY, '回春散', icons.healingPotion, '服下后恢复大量生命。', {
    price: 50,
    batch: true,
  }),
  thing(items.luckyToken, CategoryType.ACTIVITY, '寻宝密令', icons.luckyToken, '凭此令可参加幸运寻宝。', {
    quality: 4,
    use: openPanel('popupLuckyTresurePanel'),
  }),
  thing(items.bountyTicket, CategoryType.ACTIVITY, '悬赏令', icons.ticket, '天宫悬赏的凭证。', {
    quality: 3,
    use: openPanel('popupTGXSPanel'),
  }),

  thing(items.atlasPage, CategoryType.HUNSHI, '图鉴残卷', icons.atlasPage, '神将的残卷，可激活图鉴并升星。', {
    quality: 4,
    use: openPanel('popupTujianPanel'),
  }),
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
  thing(items.demonSoul, CategoryType.ACTIVITY, '妖之魂', icons.demonSoul, '猎魔所得的妖魂，可兑换珍宝。', {
    quality: 3,
  }),
  thing(items.devilSoul, CategoryType.ACTIVITY, '魔之魂', icons.devilSoul, '猎魔所得的魔魂，可兑换珍宝。', {
    quality: 4,
  }),

  thing(items.titleScroll, CategoryType.CHENGHAO, '称号金册', icons.titleScroll, '记载着一个响亮的称号。', {
    quality: 5,
    use: openPanel('popupTitlePanel'),
  }),

  thing(items.woodenBox, BOX, '木匣', icons.woodenBox, '沉甸甸的木匣，里面有铜币和材料。', { batch: true }),
  thing(items.silverBox, BOX, '银匣', icons.silverBox, '雕花银匣，开启可得珍稀材料。', {
    quality: 3,
    batch: true,
  }),
  thing(items.goldenBox, BOX, '金匣', icons.goldenBox, '霞光隐现的金匣，必有重宝。', {
    quality: 5,
    batch: true,
  }),
  thing(items.luckyBag, BOX, '福袋', icons.luckyBag, '打开看看今天的运气。', { quality: 4, batch: true }),

  thing(items.palaceKey, CategoryType.ACTIVITY, '天宫铜钥', icons.boxKey, '打开天宫幻境中的铜宝箱。', {
    quality: 3,
  }),
  thing(items.palaceGoldKey, CategoryType.ACTIVITY, '天宫金钥', icons.boxKey, '打开天宫幻境中的金宝箱。', {
    quality: 5,
  }),
  thing(items.petFood, CategoryType.ACTIVITY, '灵宠口粮', icons.petFood, '仙园里的灵宠最爱吃这个。', {
    quality: 2,
    use: openPanel('popupHome'),
  }),

  thing(
    items.pillEssence,
    CategoryType.ACTIVITY,
    '丹药精华',
    icons.pillEssence,
    '灵草凝成的精华，可炼成长丹与潜能丹。',
    {
      quality: 2,
      use: openPanel('popupHomeLiandan'),
    },
  ),
  thing(
    items.stoneShards,
    CategoryType.ACTIVITY,
    '强化石碎片',
    icons.stoneShards,
    '玉参根下的碎石，可炼成强化石。',
    {
      quality: 2,
      use: openPanel('popupHomeLiandan'),
    },
  ),
  thing(items.gemShards, CategoryType.ACTIVITY, '宝石碎片', icons.gemShards, '赤焰莲中的晶屑，可炼成宝石。', {
    quality: 2,
    use: openPanel('popupHomeLiandan'),
  }),
]

// ---- pills

const { JINJIEDAN, CHENGZHANGDAN, QIANNENG, FEISHENG } = CategoryType

/** As `CategoryType` orders the pills; the place is where the appearance window opens. */
const PILL_TYPES = [
  ['仙宠', 2],
  ['坐骑', 1],
  ['足迹', 4],
  ['飞羽', 3],
  ['法宝', 5],
  ['阵灵', 6],
  ['神剑', 7],
  ['通用', 1],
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
    use: '助其直入下一品阶',
    gain: [],
  },
]

const pillRows = PILL_KINDS.flatMap(({ ids, categories, name, icon, use, gain }) =>
  PILL_TYPES.map(([type, place], i) =>
    thing(ids[i]!, categories[i]!, `${type}${name}`, icon, `${type}服用后${use}。`, {
      quality: 3,
      price: 300,
      propertys: [...gain],
      use: openPanel('popupWaiguanPanel', place),
    }),
  ),
)

// ---- gems

const GEMS = [
  ['攻击宝石', icons.attackGem],
  ['暴击宝石', icons.criticalGem],
  ['命中宝石', icons.hitGem],
  ['防御宝石', icons.defenceGem],
  ['闪避宝石', icons.dodgeGem],
  ['坚韧宝石', icons.toughnessGem],
] as const

const gemRows = GEMS.flatMap(([name, icon], i) =>
  [1, 2, 3].map(level =>
    thing(gemId(i + 1, level), CategoryType.BAOSHI[i]!, `${level}级${name}`, icon, '镶嵌后增加宝石经验。', {
      quality: level + 1,
      price: 100 * level,
      propertys: [0, 0, 0, 10 * 4 ** (level - 1)],
      use: openPanel('popupBaoshiPanel'),
    }),
  ),
)

// ---- equipment of the character

const TIERS = ['青竹', '玄玉', '赤焰'] as const

const WEAPONS = [
  [items.ironSword, 1, 1, '青竹剑', icons.sword, figurePictures.ironSword],
  [items.jadeSword, 1, 2, '玄玉剑', icons.sword, figurePictures.jadeSword],
  [items.flameSword, 1, 3, '赤焰剑', icons.sword, figurePictures.flameSword],
  [items.silkFan, 2, 1, '青竹扇', icons.fan, figurePictures.silkFan],
  [items.jadeFan, 2, 2, '玄玉扇', icons.fan, figurePictures.jadeFan],
  [items.phoenixFan, 2, 3, '赤焰扇', icons.fan, figurePictures.phoenixFan],
] as const

/** Everything but weapons, from the ring on: what each place is called, looks like and gives. */
const PLACES = [
  { place: CategoryType.RING, name: '指环', icon: icons.ring, gives: [PU_GONG, MING_ZHONG] },
  { place: CategoryType.NECKLACK, name: '项链', icon: icons.necklace, gives: [PU_GONG, BAO_JI] },
  { place: CategoryType.AMULET, name: '护符', icon: icons.amulet, gives: [SHENG_MING, JIAN_REN] },
  { place: CategoryType.CLOTH, name: '仙衣', icon: icons.robe, gives: [PU_FANG, SHENG_MING] },
  { place: CategoryType.CUFF, name: '护手', icon: icons.cuff, gives: [PU_FANG, BAO_JI] },
  { place: CategoryType.CAESTUS, name: '护腿', icon: icons.greaves, gives: [PU_FANG, JIAN_REN] },
  { place: CategoryType.SHOES, name: '云履', icon: icons.shoes, gives: [PU_FANG, SHAN_BI] },
] as const

/** Of a tier's piece; rare properties count more, so there is less of them. */
function amount(property: number, tier: number) {
  const first = property === SHENG_MING ? 200 : property === PU_GONG || property === PU_FANG ? 20 : 5
  return first * 3 ** (tier - 1)
}

function equipment(tier: number, gives: readonly number[]) {
  return {
    quality: tier + 1,
    needLevel: Math.max(1, (tier - 1) * TIER_LEVELS),
    sellPrice: 100 * tier,
    sellType: COPPER,
    basePropertyList: gives.map(property => new PropertyValue(property, amount(property, tier))),
  }
}

const weaponRows = rows(
  EquipTemplateInfo,
  WEAPONS.map(([templateId, needCareer, tier, name, iconPath, _picPath]) => ({
    templateId,
    categoryId: CategoryType.WEAPON,
    needCareer,
    name,
    iconPath,
    _picPath,
    ...equipment(tier, [PU_GONG, BAO_JI]),
  })),
)

const equipRows = PLACES.flatMap(({ place, name, icon, gives }) =>
  rows(
    EquipTemplateInfo,
    TIERS.map((tierName, i) => ({
      templateId: equipId(place, i + 1),
      categoryId: place,
      name: tierName + name,
      iconPath: icon,
      ...equipment(i + 1, gives),
    })),
  ),
)

// ---- equipment of mounts, wings and the others

const ADVANCE_EQUIPMENT = [
  [200, '仙宠', ['项圈', '银铃', '护甲', '利爪'], icons.petCollar],
  [210, '坐骑', ['鞍鞯', '缰绳', '马铠', '踏云蹄'], icons.mountSaddle],
  [220, '足迹', ['云纹', '灵珠', '莲印', '星辉'], icons.footCloud],
  [230, '飞羽', ['翎羽', '翼骨', '宝珠', '飘带'], icons.wingFeather],
  [240, '法宝', ['宝镜', '玉玺', '葫芦', '魂灯'], icons.treasureMirror],
  [250, '阵灵', ['阵旗', '阵盘', '灵珠', '符箓'], icons.spiritFlag],
  [260, '神剑', ['剑锋', '剑柄', '剑穗', '剑鞘'], icons.bladeEdge],
] as const

/** What each of the four places makes of its combat power, in percent. */
const SHARES = [
  [PU_GONG, 60, BAO_JI, 40],
  [PU_FANG, 60, JIAN_REN, 40],
  [SHENG_MING, 60, SHAN_BI, 40],
  [PU_GONG, 60, MING_ZHONG, 40],
] as const

const advanceEquipRows = ADVANCE_EQUIPMENT.flatMap(([base, type, names, icon]) =>
  names.map((name, i) =>
    thing(advanceEquipId(base + i + 1), base + i + 1, type + name, icon + i, `${type}所用的装备。`, {
      propertys: [0, 0, ...SHARES[i]!],
    }),
  ),
)

export const itemRows = [...things, ...pillRows, ...gemRows, ...weaponRows, ...equipRows, ...advanceEquipRows]
