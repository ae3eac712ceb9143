import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { PropertyType } from '../../src/data/PropertyType'
import { PropertyValue } from '../../src/data/PropertyValue'
import { AdvanceTypeTemplate } from '../../src/data/templates/AdvanceTemplateList'
import { SkillTemplateInfo } from '../../src/data/templates/SkillTemplateList'
import { AdvanceRecord } from '../../src/features/growth/advanceMessages'
import { filled } from '../../src/net/wire'
import { fightOf } from '../content/properties'
import { skillGains } from '../content/templates/world/skills'
import { clientTables } from './clientTables'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { findItemRow, rowsOf, skillLevelAt } from './rows'
import { starsOf } from './stars'

const { advanceTypeList } = CommonStaticType

/** A piece of equipment for a mount or pet. */
interface Piece {
  templateId: number
  star: number
  quality: number
}

/**
 * What a role has done for one of its seven companions (mount, pet, wings …) besides its stars. `qiangNeng` counts the
 * potential pills used, `wuxing` the growth pills.
 */
class AdvanceProgress {
  qiangNeng = 0
  wuxing = 0
  /** The level of the companion's soul (魂魄), which gives further properties. */
  soulLevel = 0
  /** The companion's equipment, by slot. */
  readonly pieces = new Map<number, Piece>()
}

const allAdvanceProgressOf = perOwner(
  (_role: Role) => new Map(advanceTypeList.map(type => [type, new AdvanceProgress()] as const)),
)

export function advanceProgressOf(role: Role, type: number) {
  const progress = allAdvanceProgressOf(role).get(type)
  if (!progress) throw new RangeError(`no advance type ${type}`)
  return progress
}

/** The companions that a role has unlocked, by their advance types. */
export function listAdvanceTypes(role: Role) {
  return advanceTypeList.filter(type => starsOf(role).has(type))
}

/** The stage that a star belongs to. */
export function findStage(type: number, star: number) {
  const row = rowsOf(AdvanceTypeTemplate).find(each => each.type === type)
  return row?.stages.find(({ stars }) => stars.some(({ starIndex }) => starIndex === star))
}

export function findStarInfo(type: number, star: number) {
  return findStage(type, star)?.getStarInfo(star)
}

/** The properties that stars, pills and equipment of a type give, with one sum for each property. */
export function advancePropertiesOf(role: Role, type: number) {
  const star = starsOf(role).get(type) ?? 0
  const stage = findStage(type, star)
  const { qiangNeng, wuxing, pieces } = advanceProgressOf(role, type)
  const gains = [
    ...(stage?.getStarInfo(star)?.baseAttrs ?? []),
    ...pillProperties(stage?.qianNengId, qiangNeng),
    ...pillProperties(stage?.wuxingId, wuxing),
    ...[...pieces.values()].flatMap(pieceProperties),
  ]
  const sums = new Map<number, number>()
  for (const { id, value } of gains) sums.set(id, (sums.get(id) ?? 0) + value)
  return [...sums].map(([id, value]) => new PropertyValue(id, value))
}

function pillProperties(templateId: number | undefined, count: number) {
  return listProperties(templateId).map(({ id, value }) => ({ id, value: value * count }))
}

/** Turns the combat power of a piece into properties. Its table row says what percentage goes to each of them. */
function pieceProperties({ templateId, star, quality }: Piece) {
  const combatPower = CategoryType.getWaiXingFight(star, quality)
  return listProperties(templateId).map(({ id, value: share }) => ({
    id,
    value: PropertyType.getProperty(id, (combatPower * share) / 100),
  }))
}

export function soulPropertiesOf(role: Role, type: number) {
  const { soulLevel } = advanceProgressOf(role, type)
  const totals = clientTables.hunPoTemplateList.getTotalPropertyByLevel(type, soulLevel)
  return [...totals].map(([id, value]) => new PropertyValue(id, value))
}

export function advanceSkillsOf(role: Role, type: number) {
  const stars = starsOf(role).get(type) ?? 0
  return rowsOf(SkillTemplateInfo)
    .filter(({ skillType }) => skillType === type)
    .map(skill => ({ id: skill.templateId, level: skillLevelAt(skill, stars) }))
    .filter(({ level }) => level > 0)
}

export function skillPropertiesOf(role: Role, type: number) {
  return advanceSkillsOf(role, type).flatMap(({ id, level }) => {
    const gain = skillGains.get(id)
    return gain ? [new PropertyValue(gain.id, gain.value * level)] : []
  })
}

/** The state of a companion as the client reads it. */
export function describeAdvance(role: Role, type: number) {
  const { qiangNeng, wuxing } = advanceProgressOf(role, type)
  const properties = advancePropertiesOf(role, type)
  return filled(AdvanceRecord, {
    starCount: starsOf(role).get(type) ?? 0,
    qiangNeng,
    wuxing,
    fight: fightOf(properties),
    skills: advanceSkillsOf(role, type),
    properties,
  })
}

/** The equipment of all companions. */
export function listPieces(role: Role) {
  return listAdvanceTypes(role).flatMap(type => [...advanceProgressOf(role, type).pieces.values()])
}

export function listSoulLevels(role: Role) {
  return listAdvanceTypes(role).map(type => ({ type, level: advanceProgressOf(role, type).soulLevel }))
}

/** The two properties of a pill or of a companion's equipment. Its row begins with two other numbers. */
function listProperties(templateId = 0) {
  const [, , firstId = 0, firstValue = 0, secondId = 0, secondValue = 0] =
    findItemRow(templateId)?.propertys ?? []
  return [
    { id: firstId, value: firstValue },
    { id: secondId, value: secondValue },
  ].filter(({ id }) => id > 0)
}
