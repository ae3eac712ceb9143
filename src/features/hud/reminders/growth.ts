import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { LevelType } from '../../../data/LevelType'
import { PanelTabType } from '../../../data/PanelTabType'
import type { Reminder } from '../../../data/ReminderType'
import type { AdvanceStageInfo } from '../../../data/templates/AdvanceTemplateList'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import type { AdvanceItem } from '../../growth/AdvanceItem'
import { advanceTabs } from '../../growth/advanceTabs'
import { countSetPieces, getAtlasStars } from '../../player/bonuses'
import type { ItemInfo } from '../../player/ItemInfo'
import type { BagTally } from './BagTally'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

// ---- outfits, atlas cards and god weapons

interface FashionReminder {
  /** The player's level that opens the page with these outfits or cards. */
  level: number
  reminder: Reminder
  /** The tab of the page, if it has another condition besides the level. */
  tab?: number
}

/** By outfit type. Atlas cards and god weapons are outfits, too. The god weapons, types 1 to 3, share a red dot. */
const FASHION_REMINDERS: Readonly<Record<number, FashionReminder>> = {
  1: { level: LevelType.godLevel, reminder: 'weaponGodNum' },
  2: { level: LevelType.godLevel, reminder: 'weaponGodNum' },
  3: { level: LevelType.godLevel, reminder: 'weaponGodNum' },
  [CommonStaticType.style_fashion_cloth]: { level: LevelType.waiguanLevel, reminder: 'fasionNum' },
  [CommonStaticType.style_fashion_horse]: { level: LevelType.riderLevel, reminder: 'fashionRiderNum' },
  [CommonStaticType.style_fashion_pet]: { level: LevelType.petLevel, reminder: 'fashingPetNum' },
  [CommonStaticType.style_fashion_wing]: { level: LevelType.wingLevel, reminder: 'fashingWingNum' },
  [CommonStaticType.style_shenJiang]: { level: LevelType.tujianLevel, reminder: 'tujianSJNum' },
  [CommonStaticType.style_moWang]: { level: LevelType.tujianLevel, reminder: 'tujianMWNum' },
  [CommonStaticType.style_xianZun]: { level: LevelType.tujianLevel, reminder: 'tujianSXNum' },
  [CommonStaticType.style_shangGuShenBing]: { level: LevelType.tujianLevel, reminder: 'tujianSBNum' },
  [CommonStaticType.style_tianShenBaoWu]: { level: LevelType.tujianLevel, reminder: 'tujianBWNum' },
  [CommonStaticType.style_tuJianYaoJing]: {
    level: LevelType.tujianLevel,
    reminder: 'tujianYaoJingNum',
    tab: PanelTabType.tuJianYaoJing,
  },
}

/** Whether the player can pay for the next star of an outfit, an atlas card or a god weapon. The first unlocks it. */
export const checkFashion: ReminderCheck = bag => {
  const { listbyType } = gameData.allTemplates.fashionTemplateList
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const [type, { level, reminder, tab }] of Object.entries(FASHION_REMINDERS)) {
    const isOpen = hasLevel(level) && (tab === undefined || PanelTabType.isCanShow(tab))
    if (!isOpen) continue
    const fashions = listbyType.get(Number(type)) ?? []
    counts[reminder] ||= fashions.some(fashion => canUpgradeFashion(fashion, bag))
  }
  return counts
}

function canUpgradeFashion(fashion: FashionTemplateInfo, { hunshiList }: BagTally) {
  const isForAllCareers = fashion.carrer === 0
  if (!isForAllCareers && fashion.carrer !== gameData.selfPlayerInfo!.career) return false
  const star = getStar(fashion)
  if (star === undefined) return false
  const nextStar = fashion.stars.get(star + 1)
  const [materialId, neededCount = 0] = nextStar?.needItems[0] ?? []
  if (materialId === undefined) return false
  return (hunshiList.get(materialId) ?? 0) >= neededCount
}

/** `undefined` for a god weapon that the player does not own yet. */
function getStar({ type, templateId }: FashionTemplateInfo) {
  const { fashionInfo, furnaceInfo } = gameData
  const isGodWeapon = furnaceInfo.GOD_WEAPON_TYPE.includes(type)
  return isGodWeapon ? furnaceInfo.getGodWeaponInfoByType(type)?.level : fashionInfo.getStar(type, templateId)
}

// ---- awards for collections

/** Whether an award can be claimed for the total number of stars on the atlas cards (图鉴). */
export const checkTujianAward: ReminderCheck = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo } = gameData
  const stars = getAtlasStars(allTemplates, (type, id) => fashionInfo.getStar(type, id))
  return { tujianAwardNum: isAwardClaimable(AwardType.atlas, stars, fashionInfo.tuJianAwardRecord) }
}

/** Whether an award can be claimed for the pieces of outfit sets (幻装). One that is in two sets counts twice. */
export const checkHuanZhuangAward: ReminderCheck = () => {
  if (!hasLevel(LevelType.tujianLevel)) return undefined
  const { allTemplates, fashionInfo, selfPlayerInfo } = gameData
  const isMale = selfPlayerInfo!.getSex()
  let pieceCount = 0
  for (const set of allTemplates.tuJianTemplateList.huanZhuangList) {
    pieceCount += countSetPieces(set, isMale, (type, id) => fashionInfo.getStar(type, id))
  }
  return {
    huanZhuangAwardNum: isAwardClaimable(AwardType.outfits, pieceCount, fashionInfo.huanZhuangAwardRecord),
  }
}

function isAwardClaimable(awardType: number, reached: number, claimedGoals: readonly number[]) {
  const awards = gameData.allTemplates.awardTemplateList.getTypeList(awardType) ?? []
  const goals = awards.map(({ condition }) => Number(condition))
  return goals.some(goal => goal <= reached && !claimedGoals.includes(goal))
}

// ---- mounts, pets, wings and other companions

const { CHENGZHANGDAN, QIANNENG, JINJIEDAN, FEISHENG } = CategoryType
/** Pills of each kind have a category for each of these companion types, in this order, and a last one for all. */
const COMPANION_TYPES_OF_PILLS: readonly number[] = [
  CommonStaticType.style_Pet,
  CommonStaticType.style_Horse,
  CommonStaticType.style_Foot,
  CommonStaticType.style_Wind,
  CommonStaticType.style_FaBao,
  CommonStaticType.style_ZhengLing,
  CommonStaticType.style_ShenJian,
]
const COMMON_PILL_INDEX = COMPANION_TYPES_OF_PILLS.length
const EQUIP_SLOTS = [1, 2, 3, 4]

/** Whether each companion can be upgraded, eat a pill or wear a better piece of equipment. */
export const checkCompanions: ReminderCheck = bag => {
  const counts: Partial<Record<Reminder, boolean>> = {}
  for (const { type, advance, level } of advanceTabs) {
    const item = gameData.advanceItemList.getItemByType(type)
    if (item && hasLevel(level)) counts[advance] = hasAdvanceRedDot(item, bag)
  }
  return counts
}

function hasAdvanceRedDot(item: AdvanceItem, bag: BagTally) {
  const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(item.type, item.starCount)
  if (!stage) return false
  return (
    canEatPill(item, stage, bag) ||
    canPayNextStar(item, bag) ||
    EQUIP_SLOTS.some(slot => hasBetterEquip(item, slot, bag))
  )
}

/** The stage limits how many growth pills and potential pills a companion can eat. */
function canEatPill({ type, wuxing, qiangNeng }: AdvanceItem, stage: AdvanceStageInfo, bag: BagTally) {
  const hasPill = (categories: readonly number[]) =>
    bag.getDanNum(getPillCategory(categories, type)) > 0 || bag.getDanNum(categories[COMMON_PILL_INDEX]) > 0
  const canEatGrowthPill = wuxing < stage.wuxingMax && hasPill(CHENGZHANGDAN)
  const canEatPotentialPill = qiangNeng < stage.qianNengMax && hasPill(QIANNENG)
  return canEatGrowthPill || canEatPotentialPill
}

function canPayNextStar({ type, starCount }: AdvanceItem, bag: BagTally) {
  const { advanceTemplateList } = gameData.allTemplates
  const maxStars = advanceTemplateList.getTotalStarByStage(advanceTemplateList.getMaxStage(type))
  if (starCount >= maxStars) return false
  const price = advanceTemplateList.getStarInfo(type, starCount)?.needItems ?? []
  if (price.length === 0) return false
  const [neededUpgradePills = 0, neededAscensionPills = 0] = price.map(([, count = 0]) => count)
  const hasUpgradePills = bag.getDanNum(getPillCategory(JINJIEDAN, type)) >= neededUpgradePills
  const hasAscensionPills = bag.getDanNum(getPillCategory(FEISHENG, type)) >= neededAscensionPills
  return hasUpgradePills && hasAscensionPills
}

/** The category of the pills for one type of companion. */
function getPillCategory(categories: readonly number[], companionType: number) {
  return categories[COMPANION_TYPES_OF_PILLS.indexOf(companionType)]
}

function hasBetterEquip({ type, starCount, equipList }: AdvanceItem, slot: number, bag: BagTally) {
  const pieces = bag.advanceEquipList.get(CategoryType.getAdvanceEquipCategoryId(type, slot)) ?? []
  const wornFight = equipList.get(slot)?.getWaiXingFight() ?? -1
  const canWear = (piece: ItemInfo) => piece.quality <= starCount
  return pieces.some(piece => canWear(piece) && piece.getWaiXingFight() > wornFight)
}

/** Whether the soul of a companion (魂魄) can be upgraded. */
export const checkHunPo: ReminderCheck = bag => {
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
  const hasCompanion = advanceItemList.getItemByType(type) !== undefined
  const nextLevel = advanceItemList.getSoulLevelByType(type) + 1
  const pillId = hunPoTemplateList.getInfoByLevel(type, nextLevel)?.needItem[0]
  if (!hasCompanion || pillId === undefined) return false
  const neededPills = hunPoTemplateList.getNeedCountByLevel(type, nextLevel)
  return (hunpoList.get(pillId) ?? 0) >= neededPills
}
