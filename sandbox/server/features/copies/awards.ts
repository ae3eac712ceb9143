import { CategoryType } from '../../../../src/data/CategoryType'
import { AwardTemplateInfo } from '../../../../src/data/templates/AwardTemplateList'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { copies } from '../../../content/copies'
import type { Gift } from '../../Inventory'
import type { Role } from '../../Role'
import { findItemRow, rowsOf } from '../../rows'
import { starsOf } from '../../stars'
import { areCopiesDoubled } from '../menu'

/** Types in the table of awards. For generals and bounties, `condition` is the id of the boss. */
export const AwardType = { road: 1, demonTower: 2, general: 3, bounty: 25 } as const

export const listAwards = (type: number) => rowsOf(AwardTemplateInfo).filter(row => row.type === type)

export const listBosses = (type: number) => listAwards(type).map(({ condition }) => Number(condition))

export function findBossAward(type: number, monsterId: number) {
  return listAwards(type).find(({ condition }) => Number(condition) === monsterId)?.awardList ?? []
}

export const findAwardById = (id: number) => rowsOf(AwardTemplateInfo).find(row => row.id === id)

const doubledCopies: readonly number[] = [copies.YAOTA_COPYID, copies.SHOUHU_COPYID]

/**
 * The awards that the copy's page has shown on the day of the entry. They depend on the immortal rank, unless the
 * mission has only one list. Appearance equipment gets as many stars as the companion that wears it.
 */
export function awardsFor(
  role: Role,
  copyId: number,
  { awards }: CopyMissionTemplateInfo,
  day = role.world.calendar.midnight(),
): Gift[] {
  const { career, xianwei } = role.self
  const isDoubled = doubledCopies.includes(copyId) && areCopiesDoubled(role.world.calendar.weekDay(day))
  return (awards[Math.max(1, xianwei) - 1] ?? awards[0] ?? [])
    .filter(([, , onlyFor]) => !onlyFor || onlyFor === career)
    .map(([id, count]) => [id!, count! * (isDoubled ? 2 : 1), ...gradeAndStarsOf(role, id!)])
}

/** Grade and stars of a piece of appearance equipment; other things have neither. */
function gradeAndStarsOf(role: Role, templateId: number) {
  const [type] = CategoryType.getAdvanceEquipPlace(findItemRow(templateId)!.categoryId) ?? []
  return type ? [0, Math.max(1, starsOf(role).get(type) ?? 1)] : []
}

/** Adds up gifts of the same kind. */
export function sumUp(gains: readonly Gift[]): Gift[] {
  const sums = new Map<number, Gift>()
  for (const [id = 0, count = 0, ...more] of gains) {
    sums.set(id, [id, count + (sums.get(id)?.[1] ?? 0), ...more])
  }
  return [...sums.values()]
}
