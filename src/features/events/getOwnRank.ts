import { gameData } from '../../core/roots'

/** The immortal rank whose awards the player gets: who has none yet gets those of the first. */
export function getOwnRank() {
  return Math.max(1, gameData.selfPlayerInfo?.xianwei ?? 0)
}
