import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import {
  bool,
  i8,
  i16,
  i32,
  list,
  num64,
  optional,
  record,
  str,
  struct,
  u8,
  u16,
  wireRecord,
} from '../../net/wire'
import { BasicPlayerRecord } from '../player/PlayerRecords'

export const MAX_FRIENDS = 35

// ---- requests

/** Asks another player to become a friend. `flag` is 1 if the server has recommended him, otherwise 0. */
export const addFriendRequest = message(ProtocolCodes.FRIEND_UPDATE, { serverId: i16, flag: i8, nick: str })
export const deleteFriendRequest = message(ProtocolCodes.FRIEND_DELETE, { userId: num64 })
export const answerFriendRequest = message(ProtocolCodes.FRIEND_ACCEPT, { userId: num64, isAgree: bool })
export const answerFriendRequests = message(ProtocolCodes.BATCH_FRIEND_ACCPET, {
  isAgree: i8,
  userIds: list(i16, num64),
})

// ---- replies

export class FriendRecord extends wireRecord({ online: u8, combat: i32 }, BasicPlayerRecord) {}

/** New, changed and former friends. For a former friend, `friend` is null. */
export const friendsReply = message(ProtocolCodes.FRIEND_LIST_UPDATE, {
  friends: list(u16, struct({ userId: num64, friend: optional(record(FriendRecord)) })),
})
export const friendStateReply = message(ProtocolCodes.FRIEND_ONLINE_UPDATE, { userId: num64, online: u8 })

/** The result of the player's friend request. */
export const AddFriendResult = { offline: 1, asked: 2, himself: 3, unknownName: 4 } as const
/** `result` is one of `AddFriendResult`. */
export const addFriendReply = message(ProtocolCodes.ADD_FRIEND_TIPS, { result: i8 })

/** Another player asks to become a friend. */
export const friendRequestReply = message(ProtocolCodes.FRIEND_RESPONSE, {
  serverId: i16,
  userId: num64,
  nick: nameStr,
  vipLevel: i8,
  combat: i32,
  career: i8,
})

/** How many times the player can still send requests to recommended players today. */
export const recommendCountReply = message(ProtocolCodes.FRIEND_RECOMMEND_COUNT, { count: i8 })
export const recommendedPlayersReply = message(ProtocolCodes.RECOMMEND_FRIEND_LIST, {
  players: list(
    i8,
    struct({
      userId: num64,
      nick: nameStr,
      level: i16,
      vipLevel: i16,
      combat: i32,
      serverId: i16,
      career: i8,
    }),
  ),
})

/** What friends wrote while the player was offline; `time` is in seconds. */
export const offLineMessagesReply = message(ProtocolCodes.FRIEND_OFF_LINE_MESSAGE, {
  messages: list(i8, struct({ userId: num64, time: num64, text: str })),
})
