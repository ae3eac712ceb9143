import { nameText } from './nameText'
import { i16, num64, str, u8, wireRecord } from './wire'

/** What somebody says, as the server passes it on. */
export class ChatRecord extends wireRecord({
  serverId: i16,
  channel: u8,
  level: i16,
  vipLevel: u8,
  gm: u8,
  nick: nameText,
  career: u8,
  userId: num64,
  toUserId: num64,
  message: str,
}) {}
