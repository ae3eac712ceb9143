import { gameData } from '../../core/roots'
import { ChatItemInfo } from './ChatItemInfo'
import { formatMessageTime } from './formatMessageTime'

/**
 * Creates a message of the player himself. His chat shows it at once, and ignores the copy that the server sends
 * back.
 */
export function makeOwnMessage(channel: number, toUserId: number, message: string) {
  const item = new ChatItemInfo()
  const { serverId, vipLevel, gm, nick, userId, career } = gameData.selfPlayerInfo!
  Object.assign(item.playerInfo, { serverId, vipLevel, gm, nick, userId, career })
  return Object.assign(item, { channel, toUserId, message, time: formatMessageTime() })
}
