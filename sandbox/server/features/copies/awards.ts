import { CategoryType } from '../../../../src/data/CategoryType'
import { AwardTemplateInfo } from '../../../../src/data/templates/AwardTemplateList'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { copies } from '../../../content/copies'
import type { Gift } from '../../Inventory'
import type { Role } from '../../Role'
import { findItemRow, rowsOf } from '../../rows'
import { starsOf } from '../../stars'
import { areCopiesDoubled } from '../menu'

/** What the award rows of the copies are for. Those of generals and bounties name the boss who leaves them. */
export const AwardType = { road: 1, demonTower: 2, general: 3, bounty: 25 } as const

export const listAwards = (type: number) => rowsOf(AwardTemplateInfo).filter(row => row.type === type)

export const listBosses = (type: number) => listAwards(type).map(({ condition }) => Number(condition))

export function findAward(type: number, monsterId: number) {
  return listAwards(type).find(({ condition }) => Number(condition) === monsterId)?.awardList ?? []
}

export const findAwardById = (id: number) => rowsOf(AwardTemplateInfo).find(row => row.id === id)

const doubled: readonly number[] = [copies.YAOTA_COPYID, copies.SHOUHU_COPYID]

/**
 * What the page of the copy promised to him on the day on which he went in; a mission with one list pays everybody
 * alike. What his mounts and the others wear has as many stars as they.
 */
export function awardsFor(
  role: Role,
  copyId: number,
  { awards }: CopyMissionTemplateInfo,
  day = role.world.calendar.midnight(),
): Gift[] {
  const { career, xianwei } = role.self
  const isDoubled = doubled.includes(copyId) && areCopiesDoubled(role.world.calendar.weekDay(day))
  return (awards[Math.max(1, xianwei) - 1] ?? awards[0] ?? [])
    .filter(([, , onlyFor]) => !onlyFor || onlyFor === career)
    .map(([id, count]) => [id!, count! * (isDoubled ? 2 : 1), ...makeOf(role, id!)])
}

/** The grade and the stars of a piece that a mount or a pet wears. */
function makeOf(role: Role, templateId: number) {
  const [type] = CategoryType.getAdvanceEquipPlace(findItemRow(templateId)!.categoryId) ?? []
  return type ? [0, Math.max(1, starsOf(role).get(type) ?? 1)] : []
}

/** Each kind once. */
export function sumUp(gains: readonly Gift[]): Gift[] {
  const sums = new Map<number, Gift>()
  for (const [id = 0, count = 0, ...more] of gains) {
    sums.set(id, [id, count + (sums.get(id)?.[1] ?? 0), ...more])
  }
  return [...sums.values()]
}
