import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { FriendInfo } from './FriendInfo'
import {
  AddFriendResult,
  addFriendReply,
  type FriendRecord,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  offLineMessagesReply,
  recommendCountReply,
  recommendedPlayersReply,
} from './friendMessages'

/** Text keys for the results of a friend request. */
const RESULT_TIPS: Readonly<Record<number, string>> = {
  [AddFriendResult.offline]: 'SelfDataMessageSender.text1',
  [AddFriendResult.asked]: 'SelfDataMessageSender.text2',
  [AddFriendResult.himself]: 'SelfDataMessageSender.text3',
  [AddFriendResult.unknownName]: 'SelfDataMessageSender.text4',
}

/** Handles the server's replies about friends, friend requests and recommended players. */
export function addFriendReplies() {
  const { messageManager } = facade
  const { friendList, chatInfo } = gameData
  messageManager.hear(friendsReply, ({ friends }) => updateFriends(friends))
  messageManager.hear(friendStateReply, ({ userId, online }) => friendList.setOnline(userId, online))
  messageManager.hear(addFriendReply, ({ result }) => {
    const tip = RESULT_TIPS[result]
    if (tip) facade.tipsManager.quickTip.show(getText(tip))
  })
  messageManager.hear(friendRequestReply, ({ userId, nick, vipLevel, combat, serverId, career }) =>
    friendList.addResponseInfo([userId, nick, vipLevel, combat, serverId, career, false]),
  )
  messageManager.hear(recommendCountReply, ({ count }) => friendList.setTuiJianCount(count))
  messageManager.hear(recommendedPlayersReply, ({ players }) =>
    friendList.setTuiJianList(
      players.map(({ userId, nick, level, vipLevel, combat, serverId, career }) => {
        return [userId, nick, level, vipLevel, combat, serverId, career]
      }),
    ),
  )
  messageManager.hear(offLineMessagesReply, ({ messages }) => {
    chatInfo.setOffLineMessage(messages.map(({ userId, time, text }) => [userId, time, text]))
    if (messages.length > 0) facade.accountMessageSender.confirmWhispers()
  })
}

interface FriendUpdate {
  userId: number
  /** Null for a former friend. */
  friend: FriendRecord | null
}

/** If the message is about a single friend, he is also announced by an event of its own. */
function updateFriends(updates: readonly FriendUpdate[]) {
  const { friendList } = gameData
  for (const { userId, friend } of updates) {
    if (friend) updateFriend(userId, friend)
    else removeFriend(userId)
  }
  if (updates.length === 1) announceUpdate(updates[0]!)
  if (updates.length > 0) friendList.sortAndDispatch()
}

function announceUpdate({ userId, friend }: FriendUpdate) {
  if (friend) gameData.friendList.addFriendDispatch(userId)
  else gameData.friendList.removeFriendDispatch(userId)
}

function updateFriend(id: number, record: FriendRecord) {
  const { friendList, chatInfo } = gameData
  const knownFriend = friendList.getFriend(id)
  const friend = knownFriend ?? new FriendInfo()
  friend.setId(id)
  friend.init(record)
  friendList.removeOpenRequest(id)
  if (knownFriend) chatInfo.renameSpeaker(id, record.nick)
  else friendList.addFriend(friend)
}

function removeFriend(id: number) {
  if (!gameData.friendList.getFriend(id)) return
  gameData.friendList.removeFriend(id)
  gameData.chatInfo.deleteChatById(id)
}
