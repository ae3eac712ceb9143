import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { LevelType } from '../../src/data/LevelType'
import { PropertyType } from '../../src/data/PropertyType'
import { PropertyValue } from '../../src/data/PropertyValue'
import { EquipTemplateInfo } from '../../src/data/templates/EquipTemplateInfo'
import { XianWeiTemplateInfo } from '../../src/data/templates/XianWeiTemplateList'
import { PlayerPropertyRecord } from '../../src/features/player/PlayerRecords'
import { filled } from '../../src/net/wire'
import { fightOf, properties } from '../content/properties'
import type { HeldItem } from './Inventory'
import type { Role } from './Role'
import { findItemRow, findStrengthening, findTitleRow, rowsOf } from './rows'
import { shapesOf, starsOf } from './stars'

const { PU_GONG, PU_FANG, SHENG_MING, MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN } = PropertyType
const { PVP_HURT, PVE_HURT, HURT_PER2, EXP_PER, MOVE_ADD, HP_HUIFU } = PropertyType

/** What somebody has besides life, attack and defence, in the order in which it is sent. */
export const TRAITS: readonly number[] = [
  MING_ZHONG,
  SHAN_BI,
  BAO_JI,
  JIAN_REN,
  PVP_HURT,
  PVE_HURT,
  HURT_PER2,
  EXP_PER,
  MOVE_ADD,
  HP_HUIFU,
]
/** Nothing on top of what a fight gives, in hundredths of a percent. */
const FULL_EXPERIENCE = 10000

/** What goes with a character, in the order of the newcomers' trials that win it, and the level that opens it. */
export const COMPANIONS = [
  [CommonStaticType.style_Horse, LevelType.riderLevel],
  [CommonStaticType.style_Pet, LevelType.petLevel],
  [CommonStaticType.style_Wind, LevelType.wingLevel],
  [CommonStaticType.style_Foot, LevelType.footLevel],
  [CommonStaticType.style_FaBao, LevelType.fabaoLevel],
  [CommonStaticType.style_ZhengLing, LevelType.zhenlingLevel],
  [CommonStaticType.style_ShenJian, LevelType.shenjianLevel],
] as const

/** What level, equipment, titles and the features make of a character; its weapon can be seen, too. */
export function updateStrength(role: Role) {
  const { self, inventory, titles, world } = role
  showCompanions(role)
  const own = [
    ...properties(bodyAt(self.level)),
    ...inventory.listBag(CommonStaticType.bagType_equip).flatMap(gainsOf),
    ...[...titles.keys()].flatMap(id => findTitleRow(id)?.propertys ?? []),
    ...world.strengths.flatMap(gainsFrom => gainsFrom(role)),
  ]
  const gains = [...own, ...world.loans.flatMap(gainsFrom => gainsFrom(role))]
  const sum = (property: number) =>
    gains.reduce((all, { id, value }) => all + (id === property ? value : 0), 0)
  const maxHP = sum(SHENG_MING)
  const isUnhurt = self.properties.currentHp === self.properties.maxHP
  self.properties = filled(PlayerPropertyRecord, {
    maxHP,
    currentHp: isUnhurt ? maxHP : Math.min(maxHP, self.properties.currentHp),
    attack: sum(PU_GONG),
    defense: sum(PU_FANG),
    propertys: TRAITS.map(trait => sum(trait) + (trait === EXP_PER ? FULL_EXPERIENCE : 0)),
  })
  self.combat = fightOf(gains)
  self.styles[CommonStaticType.style_Weapon] = inventory.findWorn(CategoryType.WEAPON)?.templateId ?? 0
  if (raiseRank(role, fightOf(own))) updateStrength(role)
}

/** For who begins at a higher level: he has won what others win on their way there. */
export function openCompanions(role: Role) {
  for (const [type, level] of COMPANIONS) if (role.self.level >= level) openCompanion(role, type)
}

/** It begins with its first star. */
export function openCompanion(role: Role, type: number) {
  const stars = starsOf(role)
  if (!stars.has(type)) stars.set(type, 1)
}

/** The others see the shape that he has chosen, or his own. */
function showCompanions(role: Role) {
  for (const [type] of COMPANIONS) {
    const shown = shapesOf(role).get(type) ?? starsOf(role).get(type)
    if (shown) role.self.styles[type] = shown
  }
}

/** The next immortal rank, once he has what it asks for. It is never lost, and its title makes stronger. */
function raiseRank({ self, titles }: Role, ownFight: number) {
  const next = rowsOf(XianWeiTemplateInfo).find(({ id }) => id === self.xianwei + 1)
  if (!next || self.level < next.level || ownFight < next.fightValue) return false
  self.xianwei = next.id
  if (next.titleId > 0) titles.set(next.titleId, 0)
  return true
}

/** What a level alone is worth. */
export function bodyAt(level: number) {
  const grown = (first: number, perLevel: number) => first + perLevel * (level - 1)
  return {
    life: grown(600, 90),
    attack: grown(60, 12),
    defence: grown(30, 8),
    hit: grown(10, 2),
    dodge: grown(5, 1),
    critical: grown(5, 1),
    toughness: grown(5, 1),
  }
}

function gainsOf({ templateId, qhLevel, rollPropertys }: HeldItem): PropertyValue[] {
  const row = findItemRow(templateId)
  if (!(row instanceof EquipTemplateInfo)) return []
  return [
    ...row.basePropertyList,
    ...(findStrengthening(row.categoryId, qhLevel)?.propertyAdd ?? []),
    ...rollPropertys.map(({ property: { id, value } }) => new PropertyValue(id, value)),
  ]
}
