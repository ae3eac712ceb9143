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
import { chosenLooksOf, starsOf } from './stars'

const { PU_GONG, PU_FANG, SHENG_MING, MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN } = PropertyType
const { PVP_HURT, PVE_HURT, HURT_PER2, EXP_PER, MOVE_ADD, HP_HUIFU } = PropertyType

/**
 * The secondary properties, in the order in which they are sent: hit, dodge, critical, toughness, damage to players and
 * to monsters, damage reduction, experience, speed, healing.
 */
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
/** 100% in hundredths of a percent. Bonuses to experience are added to it. */
const FULL_EXPERIENCE = 10_000

/**
 * The companions of a character and the level that unlocks each. They are in the order of the story missions that
 * unlock them.
 */
export const COMPANIONS = [
  [CommonStaticType.style_Horse, LevelType.riderLevel],
  [CommonStaticType.style_Pet, LevelType.petLevel],
  [CommonStaticType.style_Wind, LevelType.wingLevel],
  [CommonStaticType.style_Foot, LevelType.footLevel],
  [CommonStaticType.style_FaBao, LevelType.fabaoLevel],
  [CommonStaticType.style_ZhengLing, LevelType.zhenlingLevel],
  [CommonStaticType.style_ShenJian, LevelType.shenjianLevel],
] as const

/** Recalculates properties, combat power and the visible weapon. */
export function updateStrength(role: Role) {
  const { self, inventory, world } = role
  updateCompanionLooks(role)
  self.styles[CommonStaticType.style_Weapon] = inventory.findWorn(CategoryType.WEAPON)?.templateId ?? 0
  const permanent = listPermanentProperties(role)
  const temporary = world.temporaryStrengthSources.flatMap(listProperties => listProperties(role))
  const all = [...permanent, ...temporary]
  self.properties = sumProperties(all, self.properties)
  self.combat = fightOf(all)
  // The title of the new immortal rank adds properties.
  if (raiseImmortalRank(role, fightOf(permanent))) updateStrength(role)
}

function listPermanentProperties(role: Role) {
  const { self, inventory, titles, world } = role
  return [
    ...properties(basePropertiesAt(self.level)),
    ...inventory.listBag(CommonStaticType.bagType_equip).flatMap(propertiesOfItem),
    ...[...titles.keys()].flatMap(id => findTitleRow(id)?.propertys ?? []),
    ...world.strengthSources.flatMap(listProperties => listProperties(role)),
  ]
}

/** Adds up the gains of each property. A character with full HP keeps full HP. */
function sumProperties(
  gains: readonly PropertyValue[],
  { currentHp, maxHP: formerMaxHp }: PlayerPropertyRecord,
) {
  const sum = (property: number) =>
    gains.reduce((total, { id, value }) => total + (id === property ? value : 0), 0)
  const maxHP = sum(SHENG_MING)
  return filled(PlayerPropertyRecord, {
    maxHP,
    currentHp: currentHp === formerMaxHp ? maxHP : Math.min(maxHP, currentHp),
    attack: sum(PU_GONG),
    defense: sum(PU_FANG),
    propertys: TRAITS.map(trait => sum(trait) + (trait === EXP_PER ? FULL_EXPERIENCE : 0)),
  })
}

/** Gives a new role the companions that are unlocked at its level. */
export function unlockCompanions(role: Role) {
  for (const [type, level] of COMPANIONS) if (role.self.level >= level) unlockCompanion(role, type)
}

/** A companion starts with one star. */
export function unlockCompanion(role: Role, type: number) {
  const stars = starsOf(role)
  if (!stars.has(type)) stars.set(type, 1)
}

/** Each companion has the look that the player has chosen, or that of its present stage. */
function updateCompanionLooks(role: Role) {
  for (const [type] of COMPANIONS) {
    const shown = chosenLooksOf(role).get(type) ?? starsOf(role).get(type)
    if (shown) role.self.styles[type] = shown
  }
}

/**
 * Raises the immortal rank by one if level and combat power are enough. It never falls, and its title adds properties.
 */
function raiseImmortalRank({ self, titles }: Role, combatPower: number) {
  const next = rowsOf(XianWeiTemplateInfo).find(({ id }) => id === self.xianwei + 1)
  if (!next || self.level < next.level || combatPower < next.fightValue) return false
  self.xianwei = next.id
  if (next.titleId > 0) titles.set(next.titleId, 0)
  return true
}

/** The base properties of a level, without equipment. */
export function basePropertiesAt(level: number) {
  const valueAt = (first: number, perLevel: number) => first + perLevel * (level - 1)
  return {
    life: valueAt(600, 90),
    attack: valueAt(60, 12),
    defence: valueAt(30, 8),
    hit: valueAt(10, 2),
    dodge: valueAt(5, 1),
    critical: valueAt(5, 1),
    toughness: valueAt(5, 1),
  }
}

function propertiesOfItem({ templateId, qhLevel, rollPropertys }: HeldItem): PropertyValue[] {
  const row = findItemRow(templateId)
  if (!(row instanceof EquipTemplateInfo)) return []
  return [
    ...row.basePropertyList,
    ...(findStrengthening(row.categoryId, qhLevel)?.propertyAdd ?? []),
    ...rollPropertys.map(({ property: { id, value } }) => new PropertyValue(id, value)),
  ]
}
