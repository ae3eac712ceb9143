import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import {
  AdvanceStageInfo,
  AdvanceStarInfo,
  AdvanceTypeTemplate,
} from '../../../../src/data/templates/AdvanceTemplateList'
import { HunPoTemplateInfo } from '../../../../src/data/templates/HunPoTemplateList'
import { filled } from '../../../../src/net/wire'
import { companions } from '../../companions'
import { type CompanionKind, effects, figurePictures, items, pills } from '../../ids'
import { rows, type Tables } from '../../rows'

const { PU_GONG, PU_FANG, SHENG_MING, MING_ZHONG } = PropertyType
const { PVE_HURT, PVP_HURT, EXP_PER, HP_HUIFU, MOVE_ADD, HURT_PER2 } = PropertyType

const toProperties = (...pairs: (readonly [id: number, value: number])[]) =>
  pairs.map(([id, value]) => new PropertyValue(id, value))

// ---- the seven companions

const STARS_PER_STAGE = 5

interface CompanionStages {
  kind: CompanionKind
  /** The companion's name at each stage. */
  names: readonly string[]
  /** The companion's figures or effects, spread evenly over the stages. */
  looks: readonly number[]
  /** The id of the percent property that the companion raises from the second stage on. */
  bonusPropertyId: number
}

const { whiteDeer, jadeDeer, rainbowDeer, cloudTiger, thunderTiger, starTiger } = figurePictures
const { craneWings, flameWings, littlePanda, blueDragonling, fireSparrow } = figurePictures

const companionStages: readonly CompanionStages[] = [
  {
    kind: 'mount',
    names: [
      ...['林间白鹿', '踏雪灵鹿', '玉角仙鹿', '追风灵鹿', '瑶池神鹿', '九色神鹿'],
      ...['啸云虎', '踏云神虎', '惊雷神虎', '裂天神虎', '白虎星君', '太古白虎'],
    ],
    looks: [whiteDeer, jadeDeer, rainbowDeer, cloudTiger, thunderTiger, starTiger],
    bonusPropertyId: MOVE_ADD,
  },
  {
    kind: 'pet',
    names: ['竹熊', '锦毛竹熊', '青蛟', '腾云青龙', '火雀', '朱雀'],
    looks: [littlePanda, blueDragonling, fireSparrow],
    bonusPropertyId: EXP_PER,
  },
  {
    kind: 'wings',
    names: ['鹤羽', '凌霄鹤羽', '九天鹤羽', '焰羽', '流火焰羽', '凤凰羽'],
    looks: [craneWings, flameWings],
    bonusPropertyId: PVP_HURT,
  },
  {
    kind: 'footprints',
    names: ['流云', '祥云', '步步生莲', '九品莲华', '踏焰', '焚天'],
    looks: effects.footPrints,
    bonusPropertyId: HP_HUIFU,
  },
  {
    kind: 'treasure',
    names: ['青葫芦', '紫金葫芦', '斩妖葫芦', '乾坤壶', '混元壶', '造化壶'],
    looks: effects.treasures,
    bonusPropertyId: PVE_HURT,
  },
  {
    kind: 'spirit',
    names: ['两仪阵', '四象阵', '八卦阵', '周天阵', '诛仙阵', '混元阵'],
    looks: effects.arraySpirits,
    bonusPropertyId: HURT_PER2,
  },
  {
    kind: 'sword',
    names: ['青锋', '寒霜', '龙吟', '惊雷', '轩辕', '诛仙'],
    looks: effects.divineSwords,
    bonusPropertyId: PVE_HURT,
  },
]

/** What each star adds to the companion's percent property, in hundredths of a percent. */
const BONUS_PER_STAR = 50

/** A star with its properties and the price of the next one. The first star of a stage also costs ascension pills. */
function starRow(star: number, { kind, bonusPropertyId }: CompanionStages) {
  const advance = [pills.advance[kind], star]
  const ascension = [pills.ascension[kind], Math.ceil(star / STARS_PER_STAGE)]
  const isLastOfStage = star % STARS_PER_STAGE === 0
  return filled(AdvanceStarInfo, {
    starIndex: star,
    baseAttrs: toProperties(
      [PU_GONG, 20 * star],
      [PU_FANG, 15 * star],
      [SHENG_MING, 200 * star],
      [MING_ZHONG, 3 * star],
      [bonusPropertyId, BONUS_PER_STAR * Math.max(0, star - STARS_PER_STAGE)],
    ),
    needItems: isLastOfStage ? [advance, ascension] : [advance],
  })
}

const advanceRows = companionStages.map(progress => {
  const { kind, names, looks } = progress
  const stages = names.map((name, i) =>
    filled(AdvanceStageInfo, {
      name,
      quality: i + 1,
      figureId: looks[Math.floor((i / names.length) * looks.length)]!,
      qianNengId: pills.potential[kind],
      qianNengMax: 10 * (i + 1),
      wuxingId: pills.growth[kind],
      wuxingMax: 10 * (i + 1),
      stars: Array.from({ length: STARS_PER_STAGE }, (_, star) =>
        starRow(i * STARS_PER_STAGE + star + 1, progress),
      ),
    }),
  )
  return filled(AdvanceTypeTemplate, { type: companions[kind].type, discount: 1, stages })
})

// ---- souls

const SOUL_ROUNDS = [1, 2, 3, 4, 5, 6]
const LEVELS_PER_SOUL_ROUND = 8
const FIGHT_PER_SOUL_LEVEL = 100
/** How the combat power of a soul is split among properties, in percent. */
const SOUL_SHARES = toProperties([PU_GONG, 40], [PU_FANG, 30], [SHENG_MING, 30])

/**
 * The souls of the companions, with a row for each round of eight levels. `baseFight` is the combat power from all
 * earlier rounds.
 */
const soulRows = companionStages.flatMap(({ kind }) =>
  rows(
    HunPoTemplateInfo,
    SOUL_ROUNDS.map(round => ({
      level: LEVELS_PER_SOUL_ROUND * round,
      type: companions[kind].type,
      growth: {
        baseFight: (LEVELS_PER_SOUL_ROUND * FIGHT_PER_SOUL_LEVEL * round * (round - 1)) / 2,
        perFight: FIGHT_PER_SOUL_LEVEL * round,
        attList: SOUL_SHARES,
      },
      needItem: [items.soulPill, 1],
    })),
  ),
)

export default {
  advanceTemplateList: advanceRows,
  hunPoTemplateList: soulRows,
} satisfies Tables
