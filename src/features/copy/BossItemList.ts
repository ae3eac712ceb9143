import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i32, list, record, u8, wireRecord } from '../../net/wire'
import { BossRefreshInfo } from './BossRefreshInfo'
import type { CopyResets, GodBossState } from './CopyResets'
import { XuanshangItemInfo } from './XuanshangItemInfo'

export class WorldBossStates extends wireRecord({ bosses: list(u8, record(BossRefreshInfo)) }) {}

export class PersonBossState extends wireRecord({ remainNum: u8, copyIds: list(u8, i32) }) {}

export class BountyState extends wireRecord({
  freeRefreshes: u8,
  assists: u8,
  bosses: list(u8, record(XuanshangItemInfo)),
}) {}

/** How the bosses stand: those of the world, of gods, of the player alone, and those with a bounty. */
export class BossItemList extends EventDispatcher {
  readonly list = new Map<number, BossRefreshInfo>()

  // The gods' bosses: the resets left in all, how each stands, and its own resets, by copy
  godBossRestNum = 0
  readonly godBossList = new Map<number, GodBossState>()
  readonly godBossRestNumList = new Map<number, number>()

  personBossRemainNum = 0
  personBossCopyList: readonly number[] = []

  /** By position, 1 to 3. */
  readonly xuanshangList = new Map<number, XuanshangItemInfo>()
  xuanshangFreshCount = 0
  xuanshangTeamCount = 0

  /** Who is not named stays as he was, here and among the bounties. */
  init(bytes: ByteArray) {
    for (const boss of new WorldBossStates().readFrom(bytes).bosses) update(this.list, boss.bossId, boss)
    this.tell(EventNames.worldBoss_stateUpdate)
  }

  getBossInfo(bossId: number) {
    return this.list.get(bossId)
  }

  setGodBosses({ left, bosses }: CopyResets) {
    this.godBossRestNum = left
    for (const boss of bosses) this.godBossList.set(boss.copyId, boss)
  }

  infoReset() {
    this.tell(EventNames.godBoss_infoUpdate)
  }

  setPersonBossInfo(bytes: ByteArray) {
    const { remainNum, copyIds } = new PersonBossState().readFrom(bytes)
    this.personBossRemainNum = remainNum
    this.personBossCopyList = copyIds
    this.tell(EventNames.personBoss_infoUpdate)
  }

  setXuanshangInfo(bytes: ByteArray) {
    const { freeRefreshes, assists, bosses } = new BountyState().readFrom(bytes)
    this.xuanshangFreshCount = freeRefreshes
    this.xuanshangTeamCount = assists
    for (const boss of bosses) update(this.xuanshangList, boss.position, boss)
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

/** Rows keep the record that they show. */
function update<T extends object>(known: Map<number, T>, key: number, news: T) {
  known.set(key, Object.assign(known.get(key) ?? news, news))
}
