import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { BasePlayerInfo } from '../player/BasePlayerInfo'

/** One row of the friend list. */
export class FriendInfo extends EventDispatcher {
  /** 1 while the friend plays. */
  online = 0
  combat = 0
  readonly info = new BasePlayerInfo()

  init(data: ByteArray) {
    facade.playerDataReader.readPlayerBasic(this.info, data)
    this.updateFriendState(data)
    this.setCombat(data)
    this.tell(EventNames.common_friendInfoUpdate)
  }

  updateFriendState(data: ByteArray) {
    this.online = data.readUByte()
    this.tell(EventNames.common_friendStateUpdate)
  }

  setCombat(data: ByteArray) {
    this.combat = data.readInt()
  }

  setId(value: number) {
    this.info.userId = value
  }

  getId() {
    return this.info.userId
  }

  override dispose() {
    this.info.dispose()
    super.dispose()
  }
}
