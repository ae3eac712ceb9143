import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { i8, i16, list, num64, record, wireRecord } from '../../net/wire'
import { CopyRunInfo } from './CopyRunInfo'

export class WorldBossDamage extends wireRecord({ userId: num64, nick: nameStr, damage: num64 }) {}

export class OwnWorldBossDamage extends wireRecord({
  userId: num64,
  damage: num64,
  nick: nameStr,
  serverId: i16,
}) {}

export class WorldBossRanking extends wireRecord({
  monsterCurHp: num64,
  damageRankList: list(i8, record(WorldBossDamage)),
}) {}

/** The fight against the world boss of a map, with its damage ranking. */
export class WorldBossCopyInfo extends CopyRunInfo {
  monsterCurHp = 0
  /** Sorted by damage, highest first. */
  damageRankList: readonly WorldBossDamage[] = []
  selfInfo: OwnWorldBossDamage | null = null

  setDamageRankInfo(bytes: ByteArray) {
    const { monsterCurHp, damageRankList } = new WorldBossRanking().readFrom(bytes)
    this.monsterCurHp = monsterCurHp
    this.damageRankList = damageRankList.sort((one, other) => other.damage - one.damage)
    this.tell(EventNames.worldBoss_hurtUpdate)
  }

  setSelfDamageInfo(bytes: ByteArray) {
    this.selfInfo = new OwnWorldBossDamage().readFrom(bytes)
    this.tell(EventNames.worldBossSelf_hurtUpdate)
  }

  clearData() {
    this.damageRankList = []
    this.selfInfo = null
    this.monsterCurHp = 0
  }
}
