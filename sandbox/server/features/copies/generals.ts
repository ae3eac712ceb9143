import { AwardTemplateInfo } from '../../../../src/data/templates/AwardTemplateList'
import { rowsOf } from '../../rows'
import type { World } from '../../World'

/** The types of the award rows that name who can be one, and what he leaves. */
export const AwardType = { road: 1, demonTower: 2, general: 3, bounty: 25 } as const

const HOUR = 3600
/** When the bosses of the world and the generals return. */
const RETURNS = [10, 14, 16, 22]

export const listAwards = (type: number) => rowsOf(AwardTemplateInfo).filter(row => row.type === type)

export const listBosses = (type: number) => listAwards(type).map(({ condition }) => Number(condition))

export function findAward(type: number, monsterId: number) {
  return listAwards(type).find(({ condition }) => Number(condition) === monsterId)?.awardList ?? []
}

/** Each slot has its own, and another one the next day. */
export function chooseGeneral({ calendar }: World, slot: number) {
  const bosses = listBosses(AwardType.general)
  return bosses[(slot + calendar.openDay) % bosses.length]!
}

/** In seconds. */
export function nextReturn({ calendar, clock }: World) {
  const midnight = calendar.midnight()
  const next = RETURNS.find(hour => midnight + hour * HOUR > clock.seconds) ?? 24 + RETURNS[0]!
  return midnight + next * HOUR
}

export const findAwardById = (id: number) => rowsOf(AwardTemplateInfo).find(row => row.id === id)
