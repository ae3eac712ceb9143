import { EventDispatcher } from '../../core/EventDispatcher'
import type { FriendInfo } from './FriendInfo'

/** Who asks to become a friend: id, nick, VIP level, combat, server, career, and whether he was answered. */
export type FriendRequest = [number, string, number, number, number, number, boolean]

/** Who would make a friend: id, nick, level, VIP level, combat, server, career. */
export type RecommendedPlayer = [number, string, number, number, number, number, number]

/** The player's friends, and who would like to be one. */
export class FriendList extends EventDispatcher {
  /** Those who wait for an answer. */
  responseList: readonly FriendRequest[] = []

  addFriend(_friend: FriendInfo) {}

  getFriend(_id: number): FriendInfo | undefined {
    return undefined
  }

  removeFriend(_id: number) {}
  addFriendDispatch(_id: number) {}
  removeFriendDispatch(_id: number) {}
  sortAndDispatch() {}
  setTuiJianCount(_count: number) {}
  setTuiJianList(_players: RecommendedPlayer[]) {}
  addResponseInfo(_request: FriendRequest) {}
  clearData() {}
}
