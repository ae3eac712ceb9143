import { gameData } from '../../core/roots'

/** The time of a chat message as text. `seconds` is a time of the server's clock, by default the present. */
export function formatMessageTime(seconds?: number) {
  const { serverTime } = gameData
  return serverTime.secondsToDateString(serverTime.getZeroPassTime(seconds))
}
