import { gameData } from '../../core/roots'
import { getOwnRank } from '../player/getOwnRank'

/** The rank awards of an event for the player's immortal rank, in the order of the table. */
export function listOwnAwards(type: number) {
  const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(type) ?? []
  return rows.filter(({ stage }) => stage === getOwnRank())
}
