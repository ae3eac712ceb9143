import { gameData } from '../../core/roots'

/** The player's immortal rank as awards, lists and missions are chosen by it: who has none yet counts as the first. */
export function getOwnRank() {
  return Math.max(1, gameData.selfPlayerInfo?.xianwei ?? 0)
}
