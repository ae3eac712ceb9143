import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { NameType } from '../../../data/NameType'
import { PropertyValue } from '../../../data/PropertyValue'
import type { AdvanceItemList } from '../../growth/AdvanceItemList'
import {
  getAtlasFight,
  getFashionFight,
  getFurnaceGains,
  getSetGains,
  getSoulGains,
  getStoneGains,
  sumFight,
} from '../gains'
import { ownWearer, type Wearer } from '../Wearer'

/** The combat power of something that both players have. */
export interface Comparison {
  name: string
  own: number
  other: number
}

export interface ComparedGroup extends Comparison {
  rows: readonly Comparison[]
}

type Pair = readonly [own: number, other: number]

const types = CommonStaticType
const ADVANCE_TYPES = [
  types.style_Horse,
  types.style_Pet,
  types.style_Wind,
  types.style_Foot,
  types.style_FaBao,
  types.style_ZhengLing,
  types.style_ShenJian,
]
const FASHION_TYPES = [
  types.style_fashion_horse,
  types.style_fashion_pet,
  types.style_fashion_wing,
  types.style_fashion_cloth,
]

/** Sets the own player beside the one who is looked at. What nobody has a row for counts nothing. */
export function compareFights(): readonly ComparedGroup[] {
  const groups = [
    compareAdvance(),
    compareSouls(),
    compareFashions(),
    compareArms(),
    compareAtlas(),
    compareRest(),
  ]
  return NameType.compareNameList.map(([name = '', ...names], i) => {
    const pairs = groups[i] ?? []
    const rows = names.map((row, j) => ({ name: row, own: pairs[j]?.[0] ?? 0, other: pairs[j]?.[1] ?? 0 }))
    const sum = (side: 'own' | 'other') => rows.reduce((total, row) => total + row[side], 0)
    return { name, own: sum('own'), other: sum('other'), rows }
  })
}

const both = (count: (wearer: Wearer) => number): Pair => [count(ownWearer), count(gameData.lookInfo)]

/** Mounts, pets, wings … */
const ofEachType = (count: (list: AdvanceItemList, type: number) => number) =>
  ADVANCE_TYPES.map(
    (type): Pair => [count(gameData.advanceItemList, type), count(gameData.lookInfo.advanceItemList, type)],
  )

const compareAdvance = () => ofEachType((list, type) => list.getItemByType(type)?.fight ?? 0)

function compareSouls() {
  const { hunPoTemplateList } = gameData.allTemplates
  return ofEachType((list, type) => {
    const amounts = hunPoTemplateList.getTotalPropertyByLevel(type, list.getSoulLevelByType(type))
    const ids = hunPoTemplateList.getProTypeList(type)
    return sumFight(ids.map(id => new PropertyValue(id, amounts.get(id) ?? 0)))
  })
}

const starOf = (wearer: Wearer) => (type: number, templateId: number) =>
  wearer.getFashionInfo(type, templateId)?.star ?? 0

function compareFashions() {
  const { allTemplates } = gameData
  return FASHION_TYPES.map(type => both(wearer => getFashionFight(allTemplates, type, starOf(wearer))))
}

/** God weapons and all the work on the equipment. */
function compareArms(): Pair[] {
  const { allTemplates, furnaceInfo, lookInfo, selfPlayerInfo } = gameData
  const { fashionTemplateList, strengthPropertyTemplateList } = allTemplates
  const godWeapons = both(wearer =>
    furnaceInfo.GOD_WEAPON_TYPE.reduce((sum, type) => {
      const level = wearer.getGodWeaponInfoByType(type)?.level ?? 0
      return sum + (fashionTemplateList.getList(type)?.[0]?.stars.get(level)?.fightValue ?? 0)
    }, 0),
  )
  const strengthening = both(wearer =>
    sumFight(
      CategoryType.equipList.flatMap(categoryId => {
        const level = wearer.getBodyEquipByType(categoryId)?.qhLevel ?? 0
        return strengthPropertyTemplateList.getInfo(categoryId, level)?.propertyAdd ?? []
      }),
    ),
  )
  const ownStones = getStoneGains(allTemplates, selfPlayerInfo!.level, ownWearer.getStoneExpByType)
  const soul = (level: number) => sumFight(getSoulGains(allTemplates, level))
  const furnace = (level: number) => sumFight(getFurnaceGains(allTemplates, level))
  return [
    godWeapons,
    strengthening,
    [sumFight(ownStones), lookInfo.baoShiFight],
    [soul(furnaceInfo.weaponSoulLevel), soul(lookInfo.wuHunLevel)],
    [furnace(furnaceInfo.weaponPotLevel), furnace(lookInfo.rongLuLevel)],
  ]
}

function compareAtlas(): Pair[] {
  const { allTemplates, lookInfo, selfPlayerInfo } = gameData
  const stars = starOf(ownWearer)
  return [
    [getAtlasFight(allTemplates, stars), lookInfo.tujianFight],
    [sumFight(getSetGains(allTemplates, selfPlayerInfo!.getSex(), stars)), lookInfo.huanZhuangFight],
    [getFashionFight(allTemplates, types.style_tuJianYaoJing, stars), lookInfo.tuJianYaoJingFight],
  ]
}

function compareRest(): Pair[] {
  const { allTemplates, lookInfo, activityInfo, clubInfo, titleList, serverTime } = gameData
  const { vipTemplateList, lilianTemplateList } = allTemplates
  const vip = both(({ playerInfo }) =>
    sumFight(vipTemplateList.getVipTemplateByLevel(playerInfo.vipLevel)?.propAdd ?? []),
  )
  const training = (level: number) => {
    const totals = lilianTemplateList.getTotalPropertyByLevel(level)
    return sumFight(lilianTemplateList.proTypeList.map((id, i) => new PropertyValue(id, totals[i] ?? 0)))
  }
  const now = serverTime.getSystemTimeSec()
  const titles = [...titleList.list.values()]
    .filter(({ endTime }) => endTime === 0 || endTime > now)
    .reduce((sum, title) => sum + (title.getTemplate()?.fight ?? 0), 0)
  return [
    vip,
    [training(activityInfo.lilianLevel), training(lookInfo.liLianLevel)],
    [clubInfo.xinFaFight, lookInfo.xinFaFight],
    [titles, lookInfo.titleFight],
  ]
}
