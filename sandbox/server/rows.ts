import { skills } from '../content/ids'
import { experienceRows } from '../content/templates/experience'
import { itemRows } from '../content/templates/items'
import { skillRows } from '../content/templates/skills'
import { strengthPropertyRows } from '../content/templates/strengthening'
import { titleRows } from '../content/templates/titles'

const items = new Map(itemRows.map(row => [row.templateId, row]))

const SWORDSMAN = [skills.slash, skills.swordWave, skills.swordRain, skills.swordPillar, skills.swordHeart]
const MAIDEN = [skills.fanSweep, skills.petalWave, skills.petalLine, skills.petalSea, skills.petalHeart]

/** What the world knows of a kind of item. */
export function findItemRow(templateId: number) {
  return items.get(templateId)
}

export function findTitleRow(id: number) {
  return titleRows.find(row => row.id === id)
}

/** What the strengthening of a worn piece adds. */
export function findStrengthening(categoryId: number, level: number) {
  return strengthPropertyRows.find(row => row.categoryId === categoryId && row.strengthLevel === level)
}

/** The level that so much experience in all has reached. */
export function levelOf(experience: number) {
  return experienceRows.findLast(row => row.totalExp <= experience)?.level ?? 1
}

/** How much experience in all reaches a level. */
export function experienceOf(level: number) {
  return experienceRows[level - 1]?.totalExp ?? 0
}

export function findSkillRow(templateId: number) {
  return skillRows.find(row => row.templateId === templateId)
}

/** What a career teaches, the plain attack first. */
export function careerSkills(career: number) {
  const ids: number[] = (career === 1 ? SWORDSMAN : MAIDEN).map(skill => skill.id)
  return skillRows.filter(row => ids.includes(row.templateId))
}
