import { gameData } from '../../core/roots'

/** The local player's immortal rank, for tables that begin with rank 1: a player without a rank counts as rank 1. */
export function getOwnRank() {
  return Math.max(1, gameData.selfPlayerInfo?.xianwei ?? 0)
}
