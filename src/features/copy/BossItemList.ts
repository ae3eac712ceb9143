import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i32, list, record, u8, wireRecord } from '../../net/wire'
import { BossRefreshInfo } from './BossRefreshInfo'
import type { CopyResets, GodBossState } from './CopyResets'
import { XuanshangItemInfo } from './XuanshangItemInfo'

export class WorldBossStates extends wireRecord({ bosses: list(u8, record(BossRefreshInfo)) }) {}

/** The personal bosses of the day. `remainNum` is how many fights the player can still pay for today. */
export class PersonBossState extends wireRecord({ remainNum: u8, copyIds: list(u8, i32) }) {}

export class BountyState extends wireRecord({
  freeRefreshes: u8,
  /** How often the player can still help other players today. */
  assists: u8,
  bosses: list(u8, record(XuanshangItemInfo)),
}) {}

/** The state of all kinds of bosses: world bosses, divine generals (神将), personal bosses and bounties (悬赏). */
export class BossItemList extends EventDispatcher {
  /** The world bosses by monster id. */
  readonly list = new Map<number, BossRefreshInfo>()

  /** How many fights against divine generals the player can still pay for today. */
  godBossRestNum = 0
  /** The divine generals by copy id. */
  readonly godBossList = new Map<number, GodBossState>()
  /** How often the copies of the divine generals can still be reset today, by copy id. */
  readonly godBossRestNumList = new Map<number, number>()

  /** How many fights against personal bosses the player can still pay for today. */
  personBossRemainNum = 0
  /** The copies of today's three personal bosses. */
  personBossCopyList: readonly number[] = []

  /** The bounties by position, 1 to 3. */
  readonly xuanshangList = new Map<number, XuanshangItemInfo>()
  /** How often the player can still exchange a bounty for free today. */
  xuanshangFreshCount = 0
  /** How often the player can still help with the bounty of another player today. */
  xuanshangTeamCount = 0

  /** Bosses that are missing in the message keep their state. */
  init(bytes: ByteArray) {
    for (const boss of new WorldBossStates().readFrom(bytes).bosses) mergeRecord(this.list, boss.bossId, boss)
    this.tell(EventNames.worldBoss_stateUpdate)
  }

  getBossInfo(bossId: number) {
    return this.list.get(bossId)
  }

  setGodBosses({ left, bosses }: CopyResets) {
    this.godBossRestNum = left
    for (const boss of bosses) this.godBossList.set(boss.copyId, boss)
  }

  /** Dispatches the event about divine generals. Despite its name, it resets nothing. */
  infoReset() {
    this.tell(EventNames.godBoss_infoUpdate)
  }

  setPersonBossInfo(bytes: ByteArray) {
    const { remainNum, copyIds } = new PersonBossState().readFrom(bytes)
    this.personBossRemainNum = remainNum
    this.personBossCopyList = copyIds
    this.tell(EventNames.personBoss_infoUpdate)
  }

  /** Bounties that are missing in the message keep their state. */
  setXuanshangInfo(bytes: ByteArray) {
    const { freeRefreshes, assists, bosses } = new BountyState().readFrom(bytes)
    this.xuanshangFreshCount = freeRefreshes
    this.xuanshangTeamCount = assists
    for (const boss of bosses) mergeRecord(this.xuanshangList, boss.position, boss)
    this.tell(EventNames.xuanshang_infoUpdate)
  }

  clearData() {
    this.list.clear()
    this.godBossRestNum = 0
    this.godBossList.clear()
    this.godBossRestNumList.clear()
    this.personBossRemainNum = 0
    this.personBossCopyList = []
    this.xuanshangList.clear()
    this.xuanshangFreshCount = 0
    this.xuanshangTeamCount = 0
  }
}

/** Updates a known record in place, so that references to it stay valid. */
function mergeRecord<T extends object>(records: Map<number, T>, key: number, update: T) {
  const known = records.get(key)
  if (known) Object.assign(known, update)
  else records.set(key, update)
}
