import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { FriendInfo } from './FriendInfo'
import {
  addFriendReply,
  type FriendRecord,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  offLineMessagesReply,
  recommendCountReply,
  recommendedReply,
} from './friendMessages'

const LAST_TIP = 4

/** Handles the server's replies about friends, friend requests and recommended players. */
export function addFriendReplies() {
  const { messageManager: transport } = facade
  const { friendList } = gameData
  transport.hear(friendsReply, ({ friends }) => {
    for (const { userId, friend } of friends) {
      if (friend) updateFriend(userId, friend)
      else removeFriend(userId)
      if (friends.length > 1) continue
      if (friend) friendList.addFriendDispatch(userId)
      else friendList.removeFriendDispatch(userId)
    }
    if (friends.length > 0) friendList.sortAndDispatch()
  })
  transport.hear(friendStateReply, ({ userId, online }) => friendList.setOnline(userId, online))
  transport.hear(addFriendReply, ({ result }) => {
    if (result < 1 || result > LAST_TIP) return
    facade.tipsManager.quickTip.show(getText(`SelfDataMessageSender.text${result}`))
  })
  transport.hear(friendRequestReply, ({ userId, nick, vipLevel, combat, serverId, career }) =>
    friendList.addResponseInfo([userId, nick, vipLevel, combat, serverId, career, false]),
  )
  transport.hear(recommendCountReply, ({ count }) => friendList.setTuiJianCount(count))
  transport.hear(recommendedReply, ({ players }) =>
    friendList.setTuiJianList(
      players.map(({ userId, nick, level, vipLevel, combat, serverId, career }) => [
        userId,
        nick,
        level,
        vipLevel,
        combat,
        serverId,
        career,
      ]),
    ),
  )
  transport.hear(offLineMessagesReply, ({ messages }) => {
    gameData.chatInfo.setOffLineMessage(messages.map(({ userId, time, text }) => [userId, time, text]))
    if (messages.length > 0) facade.accountMessageSender.confirmWhispers()
  })
}

function updateFriend(id: number, record: FriendRecord) {
  const { friendList } = gameData
  const known = friendList.getFriend(id)
  const friend = known ?? new FriendInfo()
  friend.setId(id)
  friend.init(record)
  friendList.dropResponseInfo(id)
  if (known) gameData.chatInfo.renameSpeaker(id, record.nick)
  else friendList.addFriend(friend)
}

function removeFriend(id: number) {
  if (!gameData.friendList.getFriend(id)) return
  gameData.friendList.removeFriend(id)
  gameData.chatInfo.deleteChatById(id)
}
