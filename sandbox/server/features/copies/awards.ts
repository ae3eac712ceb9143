import { CategoryType } from '../../../../src/data/CategoryType'
import { AwardTemplateInfo } from '../../../../src/data/templates/AwardTemplateList'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { copies } from '../../../content/copies'
import type { Gift } from '../../Inventory'
import type { Role } from '../../Role'
import { findItemRow, rowsOf } from '../../rows'
import { starsOf } from '../../stars'
import { areCopyRewardsDoubled } from '../menu'

/** The awards of a type, which is one of `AwardType`. */
export const listAwards = (type: number) => rowsOf(AwardTemplateInfo).filter(row => row.type === type)

/**
 * The bosses for which there is an award of this type, by monster id. Awards for generals and bounties have this id as
 * their `condition`.
 */
export const listBossesWithAward = (type: number) =>
  listAwards(type).map(({ condition }) => Number(condition))

export function findBossAward(type: number, monsterId: number) {
  return listAwards(type).find(({ condition }) => Number(condition) === monsterId)?.awardList ?? []
}

export const findAwardById = (id: number) => rowsOf(AwardTemplateInfo).find(row => row.id === id)

/** Copies with doubled awards at the weekend. */
const doubledCopies: readonly number[] = [copies.YAOTA_COPYID, copies.SHOUHU_COPYID]

/**
 * The awards of a mission, as the copy's page has shown them on the day of the entry. They depend on the immortal rank,
 * unless the mission has only one list. Appearance equipment gets as many stars as the companion that wears it.
 */
export function awardsFor(
  role: Role,
  copyId: number,
  { awards }: CopyMissionTemplateInfo,
  day = role.world.calendar.midnight(),
): Gift[] {
  const { career, xianwei } = role.self
  const isDoubled = doubledCopies.includes(copyId) && areCopyRewardsDoubled(role.world.calendar.weekDay(day))
  const factor = isDoubled ? 2 : 1
  const awardsOfRank = awards[Math.max(1, xianwei) - 1] ?? awards[0] ?? []
  return awardsOfRank
    .filter(([, , onlyForCareer]) => !onlyForCareer || onlyForCareer === career)
    .map(([id, count]) => [id, count * factor, ...gradeAndStarsOf(role, id)])
}

/** Grade and stars of a piece of appearance equipment; other things have neither. */
function gradeAndStarsOf(role: Role, templateId: number) {
  const [type] = CategoryType.getAdvanceEquipPlace(findItemRow(templateId)!.categoryId) ?? []
  return type ? [0, Math.max(1, starsOf(role).get(type) ?? 1)] : []
}
