import { gameData } from '../../../core/roots'
import { getOwnRank } from '../getOwnRank'

/** What the places of an event win for somebody of the player's immortal rank, the best first. */
export function listPlaceAwards(type: number) {
  const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(type) ?? []
  return rows.filter(({ stage }) => stage === getOwnRank())
}
