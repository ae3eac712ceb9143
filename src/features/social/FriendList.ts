import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { FriendInfo } from './FriendInfo'
import { MAX_FRIENDS } from './friendMessages'

/** A player who asks to become a friend. */
export type FriendRequest = [
  userId: number,
  nick: string,
  vipLevel: number,
  combat: number,
  serverId: number,
  career: number,
  /** Whether the player has accepted or refused the request. */
  isHandled: boolean,
]
/** Indexes in a `FriendRequest`. */
export const RequestField = { userId: 0, nick: 1, isHandled: 6 } as const

/** A player whom the server recommends as a friend. */
export type RecommendedPlayer = [
  userId: number,
  nick: string,
  level: number,
  vipLevel: number,
  combat: number,
  serverId: number,
  career: number,
]

const ONLINE = 1

/** The player's friends, open friend requests and recommended players. */
export class FriendList extends EventDispatcher {
  readonly maxCount = MAX_FRIENDS
  readonly list: FriendInfo[] = []
  /** How many times the player can still send requests to recommended players today. */
  tuiJianCount = 0
  /** The recommended players (推荐). */
  tuiJianList: readonly RecommendedPlayer[] = []
  /** The friend requests since their panel was last closed, including those that the player has answered. */
  responseList: readonly FriendRequest[] = []

  // ---- friends

  addFriend(friend: FriendInfo) {
    this.list.push(friend)
  }

  getFriend(id: number) {
    return this.list.find(friend => friend.getId() === id)
  }

  removeFriend(id: number) {
    const friend = this.getFriend(id)
    if (!friend) return
    this.list.splice(this.list.indexOf(friend), 1)
    friend.dispose()
  }

  /** A friend has logged in or out. */
  setOnline(id: number, online: number) {
    this.getFriend(id)?.updateFriendState(online)
    this.tell(EventNames.common_friendStateUpdate)
  }

  /** The friends who are online. With `career`, only those of that career. */
  getOnlineList(career?: number) {
    const onlineFriends = this.list.filter(({ online }) => online === ONLINE)
    return career === undefined ? onlineFriends : onlineFriends.filter(({ info }) => info.career === career)
  }

  addFriendDispatch(id: number) {
    this.tell(EventNames.common_addFriend, id)
  }

  removeFriendDispatch(id: number) {
    this.tell(EventNames.common_deleteFriend, id)
  }

  sortAndDispatch() {
    this.list.sort((one, other) => other.online - one.online || other.getId() - one.getId())
    this.tell(EventNames.common_friendListUpdate)
  }

  // ---- recommended players

  /** Sets how many requests to recommended players are left today. */
  setTuiJianCount(count: number) {
    this.tuiJianCount = count
    this.tell(EventNames.common_friendTJCountUpdate)
  }

  setTuiJianList(players: readonly RecommendedPlayer[]) {
    this.tuiJianList = players
    this.tell(EventNames.commom_friendTJListUpdate)
  }

  // ---- friend requests

  /** Adds a friend request. Another request of the same player only updates his name. */
  addResponseInfo(request: FriendRequest) {
    const [userId, nick] = request
    const earlierRequest = this.responseList.find(([senderId]) => senderId === userId)
    if (earlierRequest) {
      earlierRequest[RequestField.nick] = nick
      return
    }
    this.responseList = [...this.responseList, request]
    this.doResponseDispatch(request)
  }

  /** Removes the unanswered request of a player who has become a friend in another way. */
  removeOpenRequest(userId: number) {
    const isOpenRequest = (request: FriendRequest) =>
      request[RequestField.userId] === userId && !request[RequestField.isHandled]
    if (!this.responseList.some(isOpenRequest)) return
    this.responseList = this.responseList.filter(request => !isOpenRequest(request))
    this.doResponseDispatch()
  }

  clearResponseList() {
    this.responseList = []
    this.doResponseDispatch()
  }

  doResponseDispatch(request?: FriendRequest) {
    this.tell(EventNames.common_friendResponseUpdate, request)
  }

  clearData() {
    for (const friend of this.list) friend.dispose()
    this.list.length = 0
    this.tuiJianList = []
    this.responseList = []
    this.tuiJianCount = 0
  }
}
