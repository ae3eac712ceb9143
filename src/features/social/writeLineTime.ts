import { gameData } from '../../core/roots'

/** When a line was said, by the server's clock; without a moment that is now. */
export function writeLineTime(seconds?: number) {
  const { serverTime } = gameData
  return serverTime.secondsToDateString(serverTime.getZeroPassTime(seconds))
}
