import { gameData } from '../../core/roots'

/** Formats the time of a chat message in server time; without an argument it is the current time. */
export function formatMessageTime(seconds?: number) {
  const { serverTime } = gameData
  return serverTime.secondsToDateString(serverTime.getZeroPassTime(seconds))
}
