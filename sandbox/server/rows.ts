import { ExpTemplateInfo } from '../../src/data/templates/ExpTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { MonsterTemplateInfo } from '../../src/data/templates/MonsterTemplateList'
import { SkillTemplateInfo } from '../../src/data/templates/SkillTemplateList'
import { StrengthPropertyTemplateInfo } from '../../src/data/templates/StrengthPropertyTemplateList'
import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import type { RecordClass, WireRecord } from '../../src/net/wire'
import { skills } from '../content/ids'
import { tables } from '../content/templates/tables'

const SWORDSMAN_SKILLS = [
  skills.slash,
  skills.swordWave,
  skills.swordRain,
  skills.swordPillar,
  skills.swordHeart,
]
const MAIDEN_SKILLS = [
  skills.fanSweep,
  skills.petalWave,
  skills.petalLine,
  skills.petalSea,
  skills.petalHeart,
]

const rowsByType = new Map<RecordClass<WireRecord>, readonly WireRecord[]>()

/** All table rows of a type, from all features: `rowsOf(SeedTemplateInfo)`. */
export function rowsOf<T extends WireRecord>(type: RecordClass<T>): readonly T[] {
  const rows =
    rowsByType.get(type) ??
    Object.values(tables)
      .flat()
      .filter(row => row instanceof type)
  rowsByType.set(type, rows)
  return rows as readonly T[]
}

const itemRows = new Map(rowsOf(ItemTemplateInfo).map(row => [row.templateId, row]))
const levelRows = rowsOf(ExpTemplateInfo)

export function findItemRow(templateId: number) {
  return itemRows.get(templateId)
}

export function findMonsterRow(id: number) {
  return rowsOf(MonsterTemplateInfo).find(row => row.id === id)
}

export function findTitleRow(id: number) {
  return rowsOf(TitleTemplateInfo).find(row => row.id === id)
}

/** The properties that a strengthening level adds to a worn piece. */
export function findStrengthening(categoryId: number, level: number) {
  return rowsOf(StrengthPropertyTemplateInfo).find(
    row => row.categoryId === categoryId && row.strengthLevel === level,
  )
}

/** The level that a total amount of experience reaches. */
export function levelOf(experience: number) {
  return levelRows.findLast(row => row.totalExp <= experience)?.level ?? 1
}

/** The total experience that a level needs. */
export function experienceOf(level: number) {
  return levelRows[level - 1]?.totalExp ?? 0
}

export function findSkillRow(templateId: number) {
  return rowsOf(SkillTemplateInfo).find(row => row.templateId === templateId)
}

/** The level of a skill, which depends on the character's level or on the companion's stars. 0 if it is locked. */
export function skillLevelAt({ needLevel }: SkillTemplateInfo, levelOrStars: number) {
  return needLevel.filter(need => need <= levelOrStars).length
}

/** The skills of a career, the plain attack first. */
export function careerSkills(career: number) {
  const ids: number[] = (career === 1 ? SWORDSMAN_SKILLS : MAIDEN_SKILLS).map(skill => skill.id)
  return rowsOf(SkillTemplateInfo).filter(row => ids.includes(row.templateId))
}
