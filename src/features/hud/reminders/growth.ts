import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import type { Reminder } from '../../../data/ReminderType'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import type { AdvanceItem } from '../../growth/AdvanceItem'
import { advanceTabs } from '../../growth/advanceTabs'
import { countSetPieces, getAtlasStars } from '../../player/bonuses'
import type { BagTally } from './BagTally'
import type { Check } from './Check'
import { hasLevel } from './Check'

// ---- fashions, cards and god weapons

/**
 * For each type of fashion row: the level that opens its page, the reminder of its red dot, and the tab if that opens
 * only on the server's second day. The three god weapons, types 1 to 3, share a red dot.
 */
const FASHION_REMINDERS: Readonly<
  Record<number, readonly [level: number, reminder: Reminder, tab?: number]>
> = {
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

/** The player can pay for the next star of a fashion, a card or a god weapon. The first star unlocks it. */
export const checkFashion: Check = bag => {
  const { listbyType } = gameData.allTemplates.fashionTemplateList
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const [type, [level, reminder, tab]] of Object.entries(FASHION_REMINDERS)) {
    if (!hasLevel(level) || (tab && !PanelTabType.isCanShow(tab))) continue
    counts[reminder] ||=
      listbyType.get(Number(type))?.some(fashion => canUpgradeFashion(fashion, bag)) ?? false
  }
  return counts
}

function canUpgradeFashion(fashion: FashionTemplateInfo, { hunshiList }: BagTally) {
  const isForAllCareers = fashion.carrer === 0
  if (!isForAllCareers && fashion.carrer !== gameData.selfPlayerInfo!.career) return false
  const star = getStar(fashion)
  if (star === undefined) return false
  const material = fashion.stars.get(star + 1)?.needItems[0]
  if (!material) return false
  const [id = 0, count = 0] = material
  return (hunshiList.get(id) ?? 0) >= count
}

/** `undefined` for a god weapon that the player does not own yet. */
function getStar({ type, templateId }: FashionTemplateInfo) {
  const { fashionInfo, furnaceInfo } = gameData
  const isGodWeapon = furnaceInfo.GOD_WEAPON_TYPE.includes(type)
  return isGodWeapon ? furnaceInfo.getGodWeaponInfoByType(type)?.level : fashionInfo.getStar(type, templateId)
}

// ---- awards for collections

const ATLAS_AWARD_TYPE = 22
const SET_AWARD_TYPE = 23

export const checkTujianAward: Check = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo } = gameData
  const stars = getAtlasStars(allTemplates, (type, id) => fashionInfo.getStar(type, id))
  return { tujianAwardNum: isAwardClaimable(ATLAS_AWARD_TYPE, stars, fashionInfo.tuJianAwardRecord) }
}

/** Awards for the pieces owned of costume sets (幻装). A piece that belongs to two sets counts for both. */
export const checkHuanZhuangAward: Check = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo, selfPlayerInfo } = gameData
  const isMale = selfPlayerInfo!.getSex()
  const pieces = allTemplates.tuJianTemplateList.huanZhuangList.reduce(
    (sum, set) => sum + countSetPieces(set, isMale, (type, id) => fashionInfo.getStar(type, id)),
    0,
  )
  return { huanZhuangAwardNum: isAwardClaimable(SET_AWARD_TYPE, pieces, fashionInfo.huanZhuangAwardRecord) }
}

function isAwardClaimable(type: number, reached: number, taken: readonly number[]) {
  const goals = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  return goals
    .map(({ condition }) => Number(condition))
    .some(goal => goal <= reached && !taken.includes(goal))
}

// ---- mounts, pets, wings and other companions

const { CHENGZHANGDAN, QIANNENG, JINJIEDAN, FEISHENG } = CategoryType
/** Each pill category lists one pill for each companion type, in this order, and then one that serves all types. */
const ADVANCE_TYPES_OF_PILLS: readonly number[] = [
  CommonStaticType.style_Pet,
  CommonStaticType.style_Horse,
  CommonStaticType.style_Foot,
  CommonStaticType.style_Wind,
  CommonStaticType.style_FaBao,
  CommonStaticType.style_ZhengLing,
  CommonStaticType.style_ShenJian,
]
const COMMON_PILL_INDEX = ADVANCE_TYPES_OF_PILLS.length
const EQUIP_SLOTS = [1, 2, 3, 4]

export const checkAdvance: Check = bag => {
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const { type, advance, level } of advanceTabs) {
    const item = gameData.advanceItemList.getItemByType(type)
    if (item && hasLevel(level)) counts[advance] = hasAdvanceRedDot(item, bag)
  }
  return counts
}

function hasAdvanceRedDot(item: AdvanceItem, bag: BagTally) {
  const { type, starCount, wuxing, qiangNeng } = item
  const pillIndex = ADVANCE_TYPES_OF_PILLS.indexOf(type)
  const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(type, starCount)
  if (!stage) return false
  const hasPill = (pills: readonly number[]) =>
    bag.getDanNum(pills[pillIndex]) + bag.getDanNum(pills[COMMON_PILL_INDEX]) > 0
  return (
    (wuxing < stage.wuxingMax && hasPill(CHENGZHANGDAN)) ||
    (qiangNeng < stage.qianNengMax && hasPill(QIANNENG)) ||
    canPayNextStar(item, pillIndex, bag) ||
    EQUIP_SLOTS.some(place => hasBetterEquip(item, place, bag))
  )
}

function canPayNextStar({ type, starCount }: AdvanceItem, pillIndex: number, bag: BagTally) {
  const { advanceTemplateList } = gameData.allTemplates
  const maxStars = advanceTemplateList.getTotalStarByStage(advanceTemplateList.getMaxStage(type))
  if (starCount >= maxStars) return false
  const price = advanceTemplateList.getStarInfo(type, starCount)?.needItems ?? []
  const owned = [JINJIEDAN, FEISHENG].map(pills => bag.getDanNum(pills[pillIndex]))
  return price.length > 0 && owned.every((count, i) => count >= (price[i]?.[1] ?? 0))
}

function hasBetterEquip({ type, starCount, equipList }: AdvanceItem, place: number, bag: BagTally) {
  const pieces = bag.advanceEquipList.get(CategoryType.getAdvanceEquipCategoryId(type, place)) ?? []
  const wornFight = equipList.get(place)?.getWaiXingFight() ?? -1
  return pieces.some(piece => piece.quality <= starCount && piece.getWaiXingFight() > wornFight)
}

export const checkHunPo: Check = bag => {
  if (!PanelTabType.isCanShow(PanelTabType.waiGuan_soul)) return undefined
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const { type, soul, level } of advanceTabs) {
    if (hasLevel(level)) counts[soul] = canUpgradeSoul(type, bag)
  }
  return counts
}

function canUpgradeSoul(type: number, { hunpoList }: BagTally) {
  const { advanceItemList, allTemplates } = gameData
  const { hunPoTemplateList } = allTemplates
  if (!advanceItemList.getItemByType(type)) return false
  const nextLevel = advanceItemList.getSoulLevelByType(type) + 1
  const pillId = hunPoTemplateList.getInfoByLevel(type, nextLevel)?.needItem[0]
  if (pillId === undefined) return false
  return (hunpoList.get(pillId) ?? 0) >= hunPoTemplateList.getNeedCountByLevel(type, nextLevel)
}
