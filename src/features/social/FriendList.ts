import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { FriendInfo } from './FriendInfo'
import { MOST_FRIENDS } from './friendMessages'

/** Who asks to become a friend: id, nick, VIP level, combat, server, career, and whether he was answered. */
export type FriendRequest = [
  userId: number,
  nick: string,
  vipLevel: number,
  combat: number,
  serverId: number,
  career: number,
  isHandled: boolean,
]

/** Who would make a friend: id, nick, level, VIP level, combat, server, career. */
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

/** The player's friends, and who would like to be one. */
export class FriendList extends EventDispatcher {
  readonly maxCount = MOST_FRIENDS
  readonly list: FriendInfo[] = []
  /** How often recommended players may still be asked today. */
  tuiJianCount = 0
  tuiJianList: readonly RecommendedPlayer[] = []
  /** Whoever asked since the list was last closed, the answered ones included. */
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

  /** He has come, or left. */
  setOnline(id: number, online: number) {
    this.getFriend(id)?.updateFriendState(online)
    this.tell(EventNames.common_friendStateUpdate)
  }

  /** Those who play, of one career or of both. */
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

  // ---- who asks

  /** Who asks twice waits once, under the name that he has now. */
  addResponseInfo(request: FriendRequest) {
    const known = this.responseList.find(([userId]) => userId === request[0])
    if (known) {
      known[1] = request[1]
      return
    }
    this.responseList = [...this.responseList, request]
    this.doResponseDispatch(request)
  }

  /** Who has become a friend in another way waits no more. */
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
