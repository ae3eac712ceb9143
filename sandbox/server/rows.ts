import { ExpTemplateInfo } from '../../src/data/templates/ExpTemplateList'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { MonsterTemplateInfo } from '../../src/data/templates/MonsterTemplateList'
import { SkillTemplateInfo } from '../../src/data/templates/SkillTemplateList'
import { StrengthPropertyTemplateInfo } from '../../src/data/templates/StrengthPropertyTemplateList'
import { TitleTemplateInfo } from '../../src/data/templates/TitleTemplateList'
import type { RecordClass, WireRecord } from '../../src/net/wire'
import { skills } from '../content/ids'
import { tables } from '../content/templates/tables'

const SWORDSMAN = [skills.slash, skills.swordWave, skills.swordRain, skills.swordPillar, skills.swordHeart]
const MAIDEN = [skills.fanSweep, skills.petalWave, skills.petalLine, skills.petalSea, skills.petalHeart]

const known = new Map<RecordClass<WireRecord>, readonly WireRecord[]>()

/** All rows of a kind, whichever features wrote them: `rowsOf(SeedTemplateInfo)`. */
export function rowsOf<T extends WireRecord>(type: RecordClass<T>): readonly T[] {
  const rows =
    known.get(type) ??
    Object.values(tables)
      .flat()
      .filter(row => row instanceof type)
  known.set(type, rows)
  return rows as readonly T[]
}

const items = new Map(rowsOf(ItemTemplateInfo).map(row => [row.templateId, row]))
const levels = rowsOf(ExpTemplateInfo)

/** What the world knows of a kind of item. */
export function findItemRow(templateId: number) {
  return items.get(templateId)
}

export function findMonsterRow(id: number) {
  return rowsOf(MonsterTemplateInfo).find(row => row.id === id)
}

export function findTitleRow(id: number) {
  return rowsOf(TitleTemplateInfo).find(row => row.id === id)
}

/** What the strengthening of a worn piece adds. */
export function findStrengthening(categoryId: number, level: number) {
  return rowsOf(StrengthPropertyTemplateInfo).find(
    row => row.categoryId === categoryId && row.strengthLevel === level,
  )
}

/** The level that so much experience in all has reached. */
export function levelOf(experience: number) {
  return levels.findLast(row => row.totalExp <= experience)?.level ?? 1
}

/** How much experience in all reaches a level. */
export function experienceOf(level: number) {
  return levels[level - 1]?.totalExp ?? 0
}

export function findSkillRow(templateId: number) {
  return rowsOf(SkillTemplateInfo).find(row => row.templateId === templateId)
}

/** What a career teaches, the plain attack first. */
export function careerSkills(career: number) {
  const ids: number[] = (career === 1 ? SWORDSMAN : MAIDEN).map(skill => skill.id)
  return rowsOf(SkillTemplateInfo).filter(row => ids.includes(row.templateId))
}
