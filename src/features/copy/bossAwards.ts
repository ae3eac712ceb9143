import { gameData } from '../../core/roots'

/** The types of rewards in the award table that belong to a certain boss. */
export const BossAwardType = { general: 3, bounty: 25 } as const

/** The rewards for a divine general or a bounty. `type` is one of `BossAwardType`. */
export function findBossAwards(type: number, monsterId: number) {
  const rows = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  const row = rows.find(({ condition }) => Number(condition) === monsterId)
  return row?.awardList
}
