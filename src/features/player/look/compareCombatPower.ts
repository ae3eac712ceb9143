import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { NameType } from '../../../data/NameType'
import { PropertyValue } from '../../../data/PropertyValue'
import type { AdvanceItemList } from '../../growth/AdvanceItemList'
import {
  getAtlasCombatPower,
  getFashionCombatPower,
  getFurnaceBonuses,
  getGemBonuses,
  getOutfitSetBonuses,
  getWeaponSoulBonuses,
  type StarLookup,
  sumCombatPower,
} from '../bonuses'
import { ownWearer, type Wearer } from '../Wearer'

/** The combat power that two players get from the same source, such as their mounts. */
export interface Comparison {
  name: string
  own: number
  other: number
}

export interface ComparedGroup extends Comparison {
  rows: readonly Comparison[]
}

type CombatPowerPair = readonly [own: number, other: number]

/** The companions, in the order of their names in `compareNameList`. */
const COMPANION_TYPES = [
  CommonStaticType.style_Horse,
  CommonStaticType.style_Pet,
  CommonStaticType.style_Wind,
  CommonStaticType.style_Foot,
  CommonStaticType.style_FaBao,
  CommonStaticType.style_ZhengLing,
  CommonStaticType.style_ShenJian,
]
const FASHION_TYPES = [
  CommonStaticType.style_fashion_horse,
  CommonStaticType.style_fashion_pet,
  CommonStaticType.style_fashion_wing,
  CommonStaticType.style_fashion_cloth,
]

/** Compares the combat power of the local player with that of the player he looks at, in groups of several rows. */
export function compareCombatPower(): readonly ComparedGroup[] {
  // In the order of the names in `compareNameList`
  const groups = [
    compareCompanions(),
    compareSouls(),
    compareFashions(),
    compareEquipment(),
    compareAtlas(),
    compareOtherSources(),
  ]
  return NameType.compareNameList.map(([groupName = '', ...rowNames], i) =>
    makeGroup(groupName, rowNames, groups[i] ?? []),
  )
}

function makeGroup(
  name: string,
  rowNames: readonly string[],
  pairs: readonly CombatPowerPair[],
): ComparedGroup {
  const rows = rowNames.map((rowName, i) => {
    const [own, other] = pairs[i] ?? [0, 0]
    return { name: rowName, own, other }
  })
  const own = rows.reduce((sum, row) => sum + row.own, 0)
  const other = rows.reduce((sum, row) => sum + row.other, 0)
  return { name, own, other, rows }
}

function makeCombatPowerPair(getFight: (wearer: Wearer) => number): CombatPowerPair {
  return [getFight(ownWearer), getFight(gameData.lookInfo)]
}

// ---- companions and their souls

function compareEachCompanion(getFight: (list: AdvanceItemList, type: number) => number) {
  const { advanceItemList, lookInfo } = gameData
  return COMPANION_TYPES.map(
    (type): CombatPowerPair => [getFight(advanceItemList, type), getFight(lookInfo.advanceItemList, type)],
  )
}

function compareCompanions() {
  return compareEachCompanion((list, type) => list.getItemByType(type)?.fight ?? 0)
}

function compareSouls() {
  const { hunPoTemplateList } = gameData.allTemplates
  return compareEachCompanion((list, type) => {
    const values = hunPoTemplateList.getTotalPropertyByLevel(type, list.getSoulLevelByType(type))
    const propertyIds = hunPoTemplateList.getProTypeList(type)
    return sumCombatPower(propertyIds.map(id => new PropertyValue(id, values.get(id) ?? 0)))
  })
}

// ---- outfits and atlas

function makeStarLookup(wearer: Wearer): StarLookup {
  return (type, templateId) => wearer.getFashionInfo(type, templateId)?.star ?? 0
}

function compareFashions() {
  const { allTemplates } = gameData
  return FASHION_TYPES.map(type =>
    makeCombatPowerPair(wearer => getFashionCombatPower(allTemplates, type, makeStarLookup(wearer))),
  )
}

function compareAtlas(): CombatPowerPair[] {
  const { allTemplates, lookInfo, selfPlayerInfo } = gameData
  const getStar = makeStarLookup(ownWearer)
  const isMale = selfPlayerInfo!.getSex()
  return [
    [getAtlasCombatPower(allTemplates, getStar), lookInfo.tujianFight],
    [sumCombatPower(getOutfitSetBonuses(allTemplates, isMale, getStar)), lookInfo.huanZhuangFight],
    [
      getFashionCombatPower(allTemplates, CommonStaticType.style_tuJianYaoJing, getStar),
      lookInfo.tuJianYaoJingFight,
    ],
  ]
}

// ---- equipment

function compareEquipment(): CombatPowerPair[] {
  const { allTemplates, furnaceInfo, lookInfo, selfPlayerInfo } = gameData
  const ownGems = getGemBonuses(allTemplates, selfPlayerInfo!.level, ownWearer.getStoneExpByType)
  return [
    makeCombatPowerPair(getGodWeaponCombatPower),
    makeCombatPowerPair(getStrengtheningCombatPower),
    [sumCombatPower(ownGems), lookInfo.baoShiFight],
    [getWeaponSoulCombatPower(furnaceInfo.weaponSoulLevel), getWeaponSoulCombatPower(lookInfo.wuHunLevel)],
    [getFurnaceCombatPower(furnaceInfo.weaponPotLevel), getFurnaceCombatPower(lookInfo.rongLuLevel)],
  ]
}

function getGodWeaponCombatPower(wearer: Wearer) {
  const { furnaceInfo, allTemplates } = gameData
  return furnaceInfo.GOD_WEAPON_TYPE.reduce((sum, type) => {
    const level = wearer.getGodWeaponInfoByType(type)?.level ?? 0
    const [template] = allTemplates.fashionTemplateList.getList(type) ?? []
    return sum + (template?.stars.get(level)?.fightValue ?? 0)
  }, 0)
}

function getStrengtheningCombatPower(wearer: Wearer) {
  const { strengthPropertyTemplateList } = gameData.allTemplates
  const properties = CategoryType.equipList.flatMap(categoryId => {
    const level = wearer.getBodyEquipByType(categoryId)?.qhLevel ?? 0
    return strengthPropertyTemplateList.getInfo(categoryId, level)?.propertyAdd ?? []
  })
  return sumCombatPower(properties)
}

const getWeaponSoulCombatPower = (level: number) =>
  sumCombatPower(getWeaponSoulBonuses(gameData.allTemplates, level))
const getFurnaceCombatPower = (level: number) =>
  sumCombatPower(getFurnaceBonuses(gameData.allTemplates, level))

// ---- VIP level, daily activity, club skills and titles

function compareOtherSources(): CombatPowerPair[] {
  const { lookInfo, activityInfo, clubInfo } = gameData
  return [
    makeCombatPowerPair(getVipCombatPower),
    [
      getDailyActivityCombatPower(activityInfo.lilianLevel),
      getDailyActivityCombatPower(lookInfo.liLianLevel),
    ],
    [clubInfo.xinFaFight, lookInfo.xinFaFight],
    [getOwnTitlesCombatPower(), lookInfo.titleFight],
  ]
}

function getVipCombatPower({ playerInfo }: Wearer) {
  const { vipTemplateList } = gameData.allTemplates
  return sumCombatPower(vipTemplateList.getVipTemplateByLevel(playerInfo.vipLevel)?.propAdd ?? [])
}

function getDailyActivityCombatPower(level: number) {
  const { lilianTemplateList } = gameData.allTemplates
  const values = lilianTemplateList.getTotalPropertyByLevel(level)
  return sumCombatPower(lilianTemplateList.proTypeList.map((id, i) => new PropertyValue(id, values[i] ?? 0)))
}

function getOwnTitlesCombatPower() {
  const { titleList, serverTime } = gameData
  const now = serverTime.getSystemTimeSec()
  const titles = [...titleList.list.values()]
  const validTitles = titles.filter(({ endTime }) => endTime === 0 || endTime > now)
  return validTitles.reduce((sum, title) => sum + (title.getTemplate()?.fight ?? 0), 0)
}
