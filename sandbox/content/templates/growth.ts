import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import {
  AdvanceStageInfo,
  AdvanceStarInfo,
  AdvanceTypeTemplate,
} from '../../../src/data/templates/AdvanceTemplateList'
import { BaoShiEquipTemplateInfo } from '../../../src/data/templates/BaoShiEquipTemplateList'
import { BaoShiTemplateInfo } from '../../../src/data/templates/BaoShiTemplateList'
import { HunPoTemplateInfo } from '../../../src/data/templates/HunPoTemplateList'
import { MarryOathTemplateInfo } from '../../../src/data/templates/MarryOathTemplateList'
import { filled } from '../../../src/net/wire'
import { effects, figurePictures, gemId, icons, items, pills, ringPictures, tokenPictures } from '../ids'
import { rows } from '../rows'

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
const { sheJiao_marry, sheJiao_oath, ...types } = CommonStaticType

const gives = (...pairs: (readonly [id: number, value: number])[]) =>
  pairs.map(([id, value]) => new PropertyValue(id, value))

// ---- the seven advance types

const STARS_PER_STAGE = 5

interface AdvanceType {
  type: number
  /** The place of its pills in the lists of pills. */
  pill: number
  names: readonly string[]
  /** Spread over the stages; the last are the most splendid. */
  looks: readonly number[]
}

const { whiteDeer, cloudTiger, craneWings, flameWings, ...figures } = figurePictures

const advanceTypes: AdvanceType[] = [
  {
    type: types.style_Horse,
    pill: 1,
    names: ['林间白鹿', '踏雪灵鹿', '九色神鹿', '啸云虎', '踏云神虎', '白虎星君'],
    looks: [whiteDeer, cloudTiger],
  },
  {
    type: types.style_Pet,
    pill: 0,
    names: ['竹熊', '锦毛竹熊', '青蛟', '腾云青龙', '火雀', '朱雀'],
    looks: [figures.littlePanda, figures.blueDragonling, figures.fireSparrow],
  },
  {
    type: types.style_Wind,
    pill: 3,
    names: ['鹤羽', '凌霄鹤羽', '九天鹤羽', '焰羽', '流火焰羽', '凤凰羽'],
    looks: [craneWings, flameWings],
  },
  {
    type: types.style_Foot,
    pill: 2,
    names: ['流云', '祥云', '步步生莲', '九品莲华', '踏焰', '焚天'],
    looks: effects.footPrints,
  },
  {
    type: types.style_FaBao,
    pill: 4,
    names: ['青葫芦', '紫金葫芦', '斩妖葫芦', '乾坤壶', '混元壶', '造化壶'],
    looks: effects.treasures,
  },
  {
    type: types.style_ZhengLing,
    pill: 5,
    names: ['两仪阵', '四象阵', '八卦阵', '周天阵', '诛仙阵', '混元阵'],
    looks: effects.arraySpirits,
  },
  {
    type: types.style_ShenJian,
    pill: 6,
    names: ['青锋', '寒霜', '龙吟', '惊雷', '轩辕', '诛仙'],
    looks: effects.divineSwords,
  },
]

/** The last star of a stage costs an ascension pill, too. */
function starRow(star: number, pill: number) {
  const advance = [pills.advance[pill]!, star * 2]
  const ascension = [pills.ascension[pill]!, Math.ceil(star / STARS_PER_STAGE)]
  return filled(AdvanceStarInfo, {
    starIndex: star,
    baseAttrs: gives(
      [PU_GONG, 20 * star],
      [PU_FANG, 15 * star],
      [SHENG_MING, 200 * star],
      [MING_ZHONG, 3 * star],
    ),
    needItems: star % STARS_PER_STAGE === 0 ? [advance, ascension] : [advance],
  })
}

export const advanceRows = advanceTypes.map(({ type, pill, names, looks }) => {
  const stages = names.map((name, i) =>
    filled(AdvanceStageInfo, {
      name,
      quality: i + 1,
      figureId: looks[Math.floor((i / names.length) * looks.length)]!,
      qianNengId: pills.potential[pill]!,
      qianNengMax: 10 * (i + 1),
      wuxingId: pills.growth[pill]!,
      wuxingMax: 10 * (i + 1),
      stars: Array.from({ length: STARS_PER_STAGE }, (_, star) =>
        starRow(i * STARS_PER_STAGE + star + 1, pill),
      ),
    }),
  )
  return filled(AdvanceTypeTemplate, { type, discount: 1, stages })
})

// ---- souls, rings and tokens

const SOUL_BANDS = [40, 80, 160]
/** How a soul's combat power is shared out, in percent. */
const SOUL_SHARES = gives([PU_GONG, 40], [PU_FANG, 30], [SHENG_MING, 30])

const soulRows = advanceTypes.flatMap(({ type }) =>
  rows(
    HunPoTemplateInfo,
    SOUL_BANDS.map((level, i) => ({
      level,
      type,
      growth: { baseFight: 1000 * i, perFight: 100 * (i + 1), attList: SOUL_SHARES },
      needStarCount: 10 * i + 5,
      needItem: [items.soulPill, i + 1],
    })),
  ),
)

/** Each grade lets its levels rise by ten; the numbers are the gain of a level. */
const bondRows = [
  [sheJiao_marry, items.loveKnot],
  [sheJiao_oath, items.brotherScroll],
].flatMap(([type, item]) =>
  rows(
    HunPoTemplateInfo,
    [1, 2, 3].map(grade => ({
      level: 10 * grade,
      type,
      growth: {
        baseFight: 0,
        perFight: 0,
        attList: gives([PU_GONG, 10 * grade], [PU_FANG, 8 * grade], [SHENG_MING, 100 * grade]),
      },
      needStarCount: grade,
      needItem: [item!, grade],
    })),
  ),
)

export const hunPoRows = [...soulRows, ...bondRows]

const BONDS = [
  {
    type: sheJiao_marry,
    names: ['银月之戒', '碧玉之戒', '神之戒'],
    fees: [99, 520, 1314],
    icons: ringPictures,
  },
  {
    type: sheJiao_oath,
    names: ['金兰帖', '桃园玉佩', '神之信物'],
    fees: [99, 399, 999],
    icons: tokenPictures,
  },
]

export const marryOathRows = BONDS.flatMap(({ type, names, fees, icons: pictures }) =>
  rows(
    MarryOathTemplateInfo,
    names.map((name, i) => ({
      id: i + 1,
      type,
      name,
      iconPath: pictures[i]!,
      fee: fees[i]!,
      attList: gives([PU_GONG, 200 * 3 ** i], [PU_FANG, 150 * 3 ** i], [SHENG_MING, 2000 * 3 ** i]),
    })),
  ),
)

// ---- gems

const GEM_LEVELS = 10
const GEM_KINDS = [
  { property: PU_GONG, perLevel: 30, icon: icons.attackGem },
  { property: BAO_JI, perLevel: 8, icon: icons.criticalGem },
  { property: MING_ZHONG, perLevel: 8, icon: icons.hitGem },
  { property: PU_FANG, perLevel: 30, icon: icons.defenceGem },
  { property: SHAN_BI, perLevel: 8, icon: icons.dodgeGem },
  { property: JIAN_REN, perLevel: 8, icon: icons.toughnessGem },
]

export const baoShiRows = GEM_KINDS.flatMap(({ property, perLevel, icon }, i) =>
  rows(
    BaoShiTemplateInfo,
    Array.from({ length: GEM_LEVELS }, (_, step) => ({
      id: gemId(i + 1, step + 1),
      type: i + 1,
      level: step + 1,
      needExp: 20 * (2 ** (step + 1) - 1),
      atrrList: gives([property, perLevel * (step + 1)]),
      itemList: [1, 2, 3].map(level => gemId(i + 1, level)),
      icon: String(icon),
    })),
  ),
)

/** The level that opens the first, the second and the third slot. */
const SLOT_LEVELS = [48, 55, 65]

export const baoShiEquipRows = rows(
  BaoShiEquipTemplateInfo,
  CategoryType.equipList.map((categoryId, i) => ({
    categoryId,
    baoshiList: SLOT_LEVELS.map((level, slot) => [((i + slot * 2) % GEM_KINDS.length) + 1, level]),
  })),
)
