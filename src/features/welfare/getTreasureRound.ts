import { gameData } from '../../core/roots'

const THURSDAY = 4

/** The lucky treasure has two rounds a week, the second from Thursday on. */
export function getTreasureRound() {
  return gameData.serverTime.getWeekDay() < THURSDAY ? 1 : 2
}
