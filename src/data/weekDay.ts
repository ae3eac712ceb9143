import { gameData } from '../core/roots'

/** Today as the tables count it: 1 is Monday, 7 Sunday. */
export function getWeekDay() {
  return gameData.serverTime.getClientDate().getDay() || 7
}
