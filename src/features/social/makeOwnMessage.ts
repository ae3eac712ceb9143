import { gameData } from '../../core/roots'
import { ChatItemInfo } from './ChatItemInfo'
import { formatMessageTime } from './formatMessageTime'

/** Creates a chat message that the player has written. It is shown at once, and the server's copy of it is ignored. */
export function makeOwnMessage(channel: number, toUserId: number, message: string) {
  const item = new ChatItemInfo()
  const { serverId, vipLevel, gm, nick, userId, career } = gameData.selfPlayerInfo!
  Object.assign(item.playerInfo, { serverId, vipLevel, gm, nick, userId, career })
  return Object.assign(item, { channel, toUserId, message, time: formatMessageTime() })
}
