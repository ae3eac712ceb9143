import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, num64, str, tuple } from '../../net/wire'
import { FriendInfo } from './FriendInfo'

const IS_FRIEND = 1
const LAST_TIP = 4

const recommendedPlayers = list(i8, tuple(num64, str, i16, i16, i32, i16, i8))
const offLineMessages = list(i8, tuple(num64, num64, str))

/** How the own request to become friends went. */
export function addFriendTipsReturn(bytes: ByteArray) {
  const kind = bytes.readByte()
  if (kind < 1 || kind > LAST_TIP) return
  const text = getText(`SelfDataMessageSender.text${kind}`)
  facade.tipsManager.quickTip.show(text)
}

export function friendRecommendCountReturn(bytes: ByteArray) {
  gameData.friendList.setTuiJianCount(bytes.readByte())
}

/** Somebody asks to become a friend. */
export function friendResponseReturn(bytes: ByteArray) {
  const [serverId, userId, nick, vipLevel, combat, career] = tuple(i16, num64, str, i8, i32, i8).read(bytes)
  const isHandled = false
  gameData.friendList.addResponseInfo([userId, nick, vipLevel, combat, serverId, career, isHandled])
}

export function friendRecommendListReturn(bytes: ByteArray) {
  gameData.friendList.setTuiJianList(recommendedPlayers.read(bytes))
}

/** What friends wrote while the player was away. */
export function friendOffLineMessageReturn(bytes: ByteArray) {
  gameData.chatInfo.setOffLineMessage(offLineMessages.read(bytes))
}

export function friendListUpdateReturn(bytes: ByteArray) {
  const { friendList } = gameData
  const count = bytes.readUShort()
  for (let i = 0; i < count; i++) {
    const id = bytes.readNumber()
    const isFriend = bytes.readUByte() === IS_FRIEND
    if (isFriend) readFriend(id, bytes)
    else forgetFriend(id)
    if (count > 1) continue
    if (isFriend) friendList.addFriendDispatch(id)
    else friendList.removeFriendDispatch(id)
  }
  if (count > 0) friendList.sortAndDispatch()
}

/** A friend came or went. */
export function friendStateUpdateReturn(bytes: ByteArray) {
  gameData.friendList.getFriend(bytes.readNumber())?.updateFriendState(bytes)
}

function readFriend(id: number, bytes: ByteArray) {
  const known = gameData.friendList.getFriend(id)
  const friend = known ?? new FriendInfo()
  if (!known) gameData.friendList.addFriend(friend)
  friend.setId(id)
  friend.init(bytes)
}

function forgetFriend(id: number) {
  if (!gameData.friendList.getFriend(id)) return
  gameData.friendList.removeFriend(id)
  gameData.chatInfo.deleteChatById(id)
}
