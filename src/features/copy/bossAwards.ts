import { gameData } from '../../core/roots'

/** The rewards for a divine general or a bounty. `type` is `general` or `bounty` of `AwardType`. */
export function findBossAwards(type: number, monsterId: number) {
  const rows = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  const row = rows.find(({ condition }) => Number(condition) === monsterId)
  return row?.awardList
}
