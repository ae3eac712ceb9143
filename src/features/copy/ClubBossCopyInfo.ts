import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { i8, i32, list, num64, record, wireRecord } from '../../net/wire'
import { CopyRunInfo } from './CopyRunInfo'

export class ClubBossDamage extends wireRecord({ rank: i8, userId: num64, nick: nameStr, damage: num64 }) {}

/** The club's fight against its current boss. */
export class ClubBossRanking extends wireRecord({
  /** How long the fight still lasts, in seconds. */
  remainTime: i32,
  monsterId: i32,
  monsterMaxHp: num64,
  monsterCurHp: num64,
  damageRankList: list(i8, record(ClubBossDamage)),
}) {}

/** The copy in which a club fights its three bosses: the current boss, and the damage ranking. */
export class ClubBossCopyInfo extends CopyRunInfo {
  /** The monster ids of the bosses, in the order in which they appear. */
  readonly bossIdList = [901401, 901402, 901403]
  remainTime = 0
  monsterId = 0
  monsterMaxHp = 0
  monsterCurHp = 0
  damageRankList: readonly ClubBossDamage[] = []

  setDamageRankInfo(bytes: ByteArray) {
    Object.assign(this, new ClubBossRanking().readFrom(bytes))
    this.tell(EventNames.club_bossRankDamageUpdate)
  }
}
