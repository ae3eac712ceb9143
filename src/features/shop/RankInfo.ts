import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** All rankings. */
export class RankInfo extends EventDispatcher {
  /** 1 while the altar's award waits for the player. */
  doushenAwardState = 0

  /** Needs the managers. */
  init() {}

  initRankInfo(_input: ByteArray) {}
  initCopyYaotaRankInfo(_input: ByteArray) {}
  initJiazuWarInfo(_input: ByteArray) {}
  initDoushenRank(_input: ByteArray) {}
  initDoushenInfo(_input: ByteArray) {}
  initWushenRank(_input: ByteArray) {}
  initLuanDou2Rank(_input: ByteArray) {}
  initWarOfKingsRank(_input: ByteArray) {}
  clearData() {}
}
