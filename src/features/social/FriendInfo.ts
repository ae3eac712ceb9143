import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import { BasePlayerInfo } from '../player/BasePlayerInfo'
import type { FriendRecord } from './friendMessages'

/** A friend of the player. */
export class FriendInfo extends EventDispatcher {
  /** 1 while the friend is online, otherwise 0. */
  online = 0
  combat = 0
  readonly info = new BasePlayerInfo()

  init({ nick, level, career, serverId, vipLevel, online, combat }: FriendRecord) {
    Object.assign(this.info, { nick, level, career, serverId, vipLevel })
    this.combat = combat
    this.updateFriendState(online)
    this.tell(EventNames.common_friendInfoUpdate)
  }

  updateFriendState(online: number) {
    this.online = online
    this.tell(EventNames.common_friendStateUpdate)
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
