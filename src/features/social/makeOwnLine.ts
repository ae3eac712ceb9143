import { gameData } from '../../core/roots'
import { ChatItemInfo } from './ChatItemInfo'
import { writeLineTime } from './writeLineTime'

/** What the player himself says: his own chat shows it at once, and the server's copy is dropped. */
export function makeOwnLine(channel: number, toUserId: number, message: string) {
  const item = new ChatItemInfo()
  const { serverId, vipLevel, gm, nick, userId, career } = gameData.selfPlayerInfo!
  Object.assign(item.playerInfo, { serverId, vipLevel, gm, nick, userId, career })
  return Object.assign(item, { channel, toUserId, message, time: writeLineTime() })
}
