import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** The player's garden, and those of his friends. */
export class HomeInfo extends EventDispatcher {
  /** How often the player picked in friends' gardens today. */
  stealCount = 0

  clearClubFriendInfo() {}
  updateHomeInfo(_input: ByteArray) {}
  updatePersonHomeInfo(_input: ByteArray) {}
  friendDelete(_input: ByteArray) {}
  updateLianDanReward(_input: ByteArray) {}
  clearData() {}
}
