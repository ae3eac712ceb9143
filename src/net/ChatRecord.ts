import { nameStr } from './nameStr'
import { i16, num64, str, u8, wireRecord } from './wire'

/** A chat message with its sender, as the server sends it. */
export class ChatRecord extends wireRecord({
  serverId: i16,
  channel: u8,
  level: i16,
  vipLevel: u8,
  gm: u8,
  nick: nameStr,
  career: u8,
  userId: num64,
  toUserId: num64,
  message: str,
}) {}
