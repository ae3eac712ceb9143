import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { FriendInfo } from './FriendInfo'
import { MAX_FRIENDS } from './friendMessages'

/** A player's request to become a friend. */
export type FriendRequest = [
  userId: number,
  nick: string,
  vipLevel: number,
  combat: number,
  serverId: number,
  career: number,
  isHandled: boolean,
]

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
  /** How many times the player may still add recommended players today. */
  tuiJianCount = 0
  tuiJianList: readonly RecommendedPlayer[] = []
  /** Friend requests since the list was last closed, including answered ones. */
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

  /** Friends who are online, of one career or of both. */
  getOnlineList(career?: number) {
    return this.list.filter(
      ({ online, info }) => online === ONLINE && (career === undefined || info.career === career),
    )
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

  setTuiJianCount(count: number) {
    this.tuiJianCount = count
    this.tell(EventNames.common_friendTJCountUpdate)
  }

  setTuiJianList(players: readonly RecommendedPlayer[]) {
    this.tuiJianList = players
    this.tell(EventNames.commom_friendTJListUpdate)
  }

  // ---- friend requests

  /** A repeated request of the same player only updates his name. */
  addResponseInfo(request: FriendRequest) {
    const known = this.responseList.find(([userId]) => userId === request[0])
    if (known) {
      known[1] = request[1]
      return
    }
    this.responseList = [...this.responseList, request]
    this.doResponseDispatch(request)
  }

  /** Removes the open request of a player who has become a friend in another way. */
  dropResponseInfo(userId: number) {
    const others = this.responseList.filter(([id, , , , , , isHandled]) => isHandled || id !== userId)
    if (others.length === this.responseList.length) return
    this.responseList = others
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
