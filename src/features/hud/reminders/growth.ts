import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import type { Reminder } from '../../../data/ReminderType'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import type { AdvanceItem } from '../../growth/AdvanceItem'
import { advanceTabs } from '../../growth/advanceTabs'
import { countSetPieces, getAtlasStars } from '../../player/gains'
import type { BagTally } from './BagTally'
import type { Check, Counts } from './Check'
import { hasLevel } from './Check'

// ---- fashions, cards and god weapons

/**
 * By the type of their rows, from which level on their page is open, and its tab where that also waits for a day. The
 * three god weapons have one dot.
 */
const LOOKS: Readonly<Record<number, readonly [level: number, reminder: Reminder, tab?: number]>> = {
  1: [LevelType.godLevel, 'weaponGodNum'],
  2: [LevelType.godLevel, 'weaponGodNum'],
  3: [LevelType.godLevel, 'weaponGodNum'],
  [CommonStaticType.style_fashion_cloth]: [LevelType.waiguanLevel, 'fasionNum'],
  [CommonStaticType.style_fashion_horse]: [LevelType.riderLevel, 'fashionRiderNum'],
  [CommonStaticType.style_fashion_pet]: [LevelType.petLevel, 'fashingPetNum'],
  [CommonStaticType.style_fashion_wing]: [LevelType.wingLevel, 'fashingWingNum'],
  [CommonStaticType.style_shenJiang]: [LevelType.tujianLevel, 'tujianSJNum'],
  [CommonStaticType.style_moWang]: [LevelType.tujianLevel, 'tujianMWNum'],
  [CommonStaticType.style_xianZun]: [LevelType.tujianLevel, 'tujianSXNum'],
  [CommonStaticType.style_shangGuShenBing]: [LevelType.tujianLevel, 'tujianSBNum'],
  [CommonStaticType.style_tianShenBaoWu]: [LevelType.tujianLevel, 'tujianBWNum'],
  [CommonStaticType.style_tuJianYaoJing]: [
    LevelType.tujianLevel,
    'tujianYaoJingNum',
    PanelTabType.tuJianYaoJing,
  ],
}

/** Whatever can gain a star, be it the first one. */
export const checkFashion: Check = bag => {
  const { listbyType } = gameData.allTemplates.fashionTemplateList
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const [type, [level, reminder, tab]] of Object.entries(LOOKS)) {
    if (!hasLevel(level) || (tab && !PanelTabType.isCanShow(tab))) continue
    counts[reminder] ||= listbyType.get(Number(type))?.some(look => canGainStar(look, bag)) ?? false
  }
  return counts
}

function canGainStar(look: FashionTemplateInfo, { hunshiList }: BagTally) {
  if (look.carrer !== 0 && look.carrer !== gameData.selfPlayerInfo!.career) return false
  const star = getStar(look)
  const [material] = (star !== undefined && look.stars.get(star + 1)?.needItems) || []
  if (!material) return false
  const [id = 0, count = 0] = material
  return (hunshiList.get(id) ?? 0) >= count
}

/** Nothing for a god weapon that is still to be won. */
function getStar({ type, templateId }: FashionTemplateInfo) {
  const { fashionInfo, furnaceInfo } = gameData
  const isGodWeapon = furnaceInfo.GOD_WEAPON_TYPE.includes(type)
  return isGodWeapon ? furnaceInfo.getGodWeaponInfoByType(type)?.level : fashionInfo.getStar(type, templateId)
}

// ---- awards for collections

const ATLAS_AWARDS = 22
const SET_AWARDS = 23

export const checkTujianAward: Check = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo } = gameData
  const stars = getAtlasStars(allTemplates, (type, id) => fashionInfo.getStar(type, id))
  return { tujianAwardNum: isAwardDue(ATLAS_AWARDS, stars, fashionInfo.tuJianAwardRecord) }
}

/** A piece that belongs to two sets counts for both. */
export const checkHuanZhuangAward: Check = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo, selfPlayerInfo } = gameData
  const isMale = selfPlayerInfo!.getSex()
  const pieces = allTemplates.tuJianTemplateList.huanZhuangList.reduce(
    (sum, set) => sum + countSetPieces(set, isMale, (type, id) => fashionInfo.getStar(type, id)),
    0,
  )
  return { huanZhuangAwardNum: isAwardDue(SET_AWARDS, pieces, fashionInfo.huanZhuangAwardRecord) }
}

function isAwardDue(type: number, reached: number, taken: readonly number[]) {
  const goals = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  return goals
    .map(({ condition }) => Number(condition))
    .some(goal => goal <= reached && !taken.includes(goal))
}

// ---- mount, wing and the like

const { CHENGZHANGDAN, QIANNENG, JINJIEDAN, FEISHENG } = CategoryType
/** The order of the pills for each type; those behind the last one serve all of them. */
const PILL_ORDER: readonly number[] = [
  CommonStaticType.style_Pet,
  CommonStaticType.style_Horse,
  CommonStaticType.style_Foot,
  CommonStaticType.style_Wind,
  CommonStaticType.style_FaBao,
  CommonStaticType.style_ZhengLing,
  CommonStaticType.style_ShenJian,
]
const COMMON_PILL = PILL_ORDER.length
const PLACES = [1, 2, 3, 4]

export const checkAdvance: Check = bag => {
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const { type, advance, level } of advanceTabs) {
    const item = gameData.advanceItemList.getItemByType(type)
    if (item && hasLevel(level)) counts[advance] = canAdvance(item, bag)
  }
  return counts
}

function canAdvance(item: AdvanceItem, bag: BagTally) {
  const { type, starCount, wuxing, qiangNeng } = item
  const index = PILL_ORDER.indexOf(type)
  const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(type, starCount)
  if (!stage) return false
  const hasPill = (pills: readonly number[]) =>
    bag.getDanNum(pills[index]) + bag.getDanNum(pills[COMMON_PILL]) > 0
  return (
    (wuxing < stage.wuxingMax && hasPill(CHENGZHANGDAN)) ||
    (qiangNeng < stage.qianNengMax && hasPill(QIANNENG)) ||
    canPayStar(item, index, bag) ||
    PLACES.some(place => hasBetterEquip(item, place, bag))
  )
}

function canPayStar({ type, starCount }: AdvanceItem, index: number, bag: BagTally) {
  const { advanceTemplateList } = gameData.allTemplates
  if (starCount >= advanceTemplateList.getTotalStarByStage(advanceTemplateList.getMaxStage(type)))
    return false
  const price = advanceTemplateList.getStarInfo(type, starCount)?.needItems ?? []
  const owned = [JINJIEDAN, FEISHENG].map(pills => bag.getDanNum(pills[index]))
  return price.length > 0 && owned.every((count, i) => count >= (price[i]?.[1] ?? 0))
}

function hasBetterEquip({ type, starCount, equipList }: AdvanceItem, place: number, bag: BagTally) {
  const pieces = bag.advanceEquipList.get(CategoryType.getAdvanceEquipCategoryId(type, place)) ?? []
  const wornFight = equipList.get(place)?.getWaiXingFight() ?? -1
  return pieces.some(piece => piece.quality <= starCount && piece.getWaiXingFight() > wornFight)
}

/** The souls of the companions that he has. */
export const checkHunPo: Check = ({ hunpoList }) => {
  if (!PanelTabType.isCanShow(PanelTabType.waiGuan_soul)) return undefined
  const { advanceItemList, allTemplates } = gameData
  const { hunPoTemplateList } = allTemplates
  const open = advanceTabs.filter(({ level }) => hasLevel(level))
  const counts: [Reminder, boolean][] = open.map(({ type, soul }) => {
    if (!advanceItemList.getItemByType(type)) return [soul, false]
    const next = advanceItemList.getSoulLevelByType(type) + 1
    const pill = hunPoTemplateList.getInfoByLevel(type, next)?.needItem[0]
    const owned = hunpoList.get(pill ?? 0) ?? 0
    return [soul, pill !== undefined && owned >= hunPoTemplateList.getNeedCountByLevel(type, next)]
  })
  return Object.fromEntries(counts) as Counts
}
