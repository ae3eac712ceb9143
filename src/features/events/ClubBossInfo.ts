import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i32, list, num64, wireRecord } from '../../net/wire'

export class TrialState extends wireRecord({
  bossId: i32,
  /** 0 while the next boss has not appeared yet. */
  bossState: i8,
  /** The number of dead bosses. */
  currentBoss: i8,
  totalBoss: i8,
}) {}

export class TrialDamage extends wireRecord({ selfHurt: num64, thresholds: list(i8, i32) }) {}

/** The club trial (家族试炼): each player's own damage unlocks boxes. */
export class ClubBossInfo extends EventDispatcher {
  bossId = 0
  bossState = 0
  /** The number of dead bosses. */
  currentBoss = 0
  totalBoss = 0
  selfHurt = 0
  /** For each box that the player has claimed, the damage that unlocks it. */
  hasAwardList: readonly number[] = []

  /** The server has sent the state of the current boss. */
  setShiLianCopyInfo(bytes: ByteArray) {
    Object.assign(this, new TrialState().readFrom(bytes))
    this.hasAwardList = []
    this.tell(EventNames.war_clubBoss_shiLianInfo)
  }

  /** The server has sent the player's own damage. */
  setShiLianSelfInfo(bytes: ByteArray) {
    const { selfHurt, thresholds } = new TrialDamage().readFrom(bytes)
    this.selfHurt = selfHurt
    this.hasAwardList = thresholds
    this.tell(EventNames.war_clubBoss_shiLianSelfInfo)
  }

  clear() {
    this.bossId = this.bossState = this.currentBoss = this.totalBoss = this.selfHurt = 0
    this.hasAwardList = []
  }
}
