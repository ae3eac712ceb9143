import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i32, list, num64, wireRecord } from '../../net/wire'

export class TreasureDamage extends wireRecord({ selfHurt: num64, awardIds: list(i8, i32) }) {}

/** The treasure hunt (全民夺宝): each player's own damage unlocks boxes. */
export class XunBaoInfo extends EventDispatcher {
  selfHurt = 0
  /** The ids of the awards that the player has claimed. */
  hasAwardList: readonly number[] = []

  setXunBaoInfo(bytes: ByteArray) {
    const { selfHurt, awardIds } = new TreasureDamage().readFrom(bytes)
    this.selfHurt = selfHurt
    this.hasAwardList = awardIds
    this.tell(EventNames.war_xunbao_info)
  }

  clear() {
    this.selfHurt = 0
    this.hasAwardList = []
  }
}
