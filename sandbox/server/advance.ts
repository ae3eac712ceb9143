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
import { keep } from './keep'
import type { Role } from './Role'
import { findItemRow, rowsOf } from './rows'
import { starsOf } from './stars'

const { advanceTypeList } = CommonStaticType

/** In front of the properties that an item's row lists. */
const ROW_HEAD = 2

/** A piece that a mount or a pet wears, with its stars and its grade. */
interface Piece {
  templateId: number
  star: number
  quality: number
}

/** What a role has done for one of the seven, besides its stars. */
class Upbringing {
  qiangNeng = 0
  wuxing = 0
  soulLevel = 0
  /** By place. */
  readonly pieces = new Map<number, Piece>()
}

const upbringingsOf = keep(
  (_role: Role) => new Map(advanceTypeList.map(type => [type, new Upbringing()] as const)),
)

export function upbringingOf(role: Role, type: number) {
  const upbringing = upbringingsOf(role).get(type)
  if (!upbringing) throw new RangeError(`no advance type ${type}`)
  return upbringing
}

/** Those that a role has. */
export function listAdvance(role: Role) {
  return advanceTypeList.filter(type => starsOf(role).has(type))
}

/** The stage that a star belongs to. */
export function findStage(type: number, star: number) {
  const stages = rowsOf(AdvanceTypeTemplate).find(row => row.type === type)?.stages ?? []
  return stages.find(({ stars }) => stars.some(({ starIndex }) => starIndex === star))
}

export function findStar(type: number, star: number) {
  return findStage(type, star)?.getStarInfo(star)
}

/** What the star, the pills and the equipment of a type add up to. */
export function advanceGainsOf(role: Role, type: number) {
  const star = starsOf(role).get(type) ?? 0
  const stage = findStage(type, star)
  const { qiangNeng, wuxing, pieces } = upbringingOf(role, type)
  const sums = new Map<number, number>()
  const add = (id: number, value: number) => sums.set(id, (sums.get(id) ?? 0) + value)
  for (const { id, value } of stage?.getStarInfo(star)?.baseAttrs ?? []) add(id, value)
  for (const [id, value] of listPairs(stage?.qianNengId)) add(id, value * qiangNeng)
  for (const [id, value] of listPairs(stage?.wuxingId)) add(id, value * wuxing)
  for (const piece of pieces.values()) {
    const fight = CategoryType.getWaiXingFight(piece.star, piece.quality)
    for (const [id, share] of listPairs(piece.templateId)) {
      add(id, PropertyType.getProperty(id, (fight * share) / 100))
    }
  }
  return [...sums].map(([id, value]) => new PropertyValue(id, value))
}

export function soulGainsOf(role: Role, type: number) {
  const { soulLevel } = upbringingOf(role, type)
  const totals = clientTables.hunPoTemplateList.getTotalPropertyByLevel(type, soulLevel)
  return [...totals].map(([id, value]) => new PropertyValue(id, value))
}

export function advanceSkillsOf(role: Role, type: number) {
  const star = starsOf(role).get(type) ?? 0
  return rowsOf(SkillTemplateInfo)
    .filter(({ skillType }) => skillType === type)
    .map(({ templateId, needLevel }) => ({
      id: templateId,
      level: needLevel.filter(need => need <= star).length,
    }))
    .filter(({ level }) => level > 0)
}

export function skillGainsOf(role: Role, type: number) {
  return advanceSkillsOf(role, type).flatMap(({ id, level }) => {
    const gain = skillGains.get(id)
    return gain ? [new PropertyValue(gain.id, gain.value * level)] : []
  })
}

/** As its player reads it. */
export function describeAdvance(role: Role, type: number) {
  const { qiangNeng, wuxing } = upbringingOf(role, type)
  const properties = advanceGainsOf(role, type)
  return filled(AdvanceRecord, {
    starCount: starsOf(role).get(type) ?? 0,
    qiangNeng,
    wuxing,
    fight: fightOf(properties),
    skills: advanceSkillsOf(role, type),
    properties,
  })
}

export function listPieces(role: Role) {
  return listAdvance(role).flatMap(type => [...upbringingOf(role, type).pieces.values()])
}

export function listSouls(role: Role) {
  return listAdvance(role).map(type => ({ type, level: upbringingOf(role, type).soulLevel }))
}

/** A property's id with its value, or its share of the combat power. */
function listPairs(templateId = 0) {
  const values = findItemRow(templateId)?.propertys.slice(ROW_HEAD) ?? []
  return [0, 2].filter(i => values[i]).map(i => [values[i]!, values[i + 1] ?? 0] as const)
}
