import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, record, times, u8, wireRecord } from '../../net/wire'
import { RankDouShenItemInfo } from './RankDouShenItemInfo'
import {
  CopyBazhuInfo,
  RankItemInfo,
  RankJiazuWarItemInfo,
  RankLuanDou2ItemInfo,
  RankWarOfKingsItemInfo,
  RankWuShenItemInfo,
} from './rankRecords'

/** The rankings of the rank window. */
export const RankType = {
  club: 1,
  /** Players by combat power. */
  xianWei: 2,
  /** Players by their atlas. */
  check: 3,
  /** Players by their outfits. */
  fashion: 4,
  /** Players by their mounts. */
  rider: 5,
  pet: 6,
  wing: 7,
  footPrint: 8,
  /** Players by their magic treasures. */
  fabao: 9,
  /** Players by their spirits. */
  zhenLing: 10,
  /** Players by their divine swords. */
  shenJiang: 11,
} as const
const KNOWN_RANKING_TYPES: readonly number[] = Object.values(RankType)

// ---- replies. A `selfRank` of 0 means that the player has no rank.

/** The reply with one of the rankings in the rank window. */
export class CommonRanking extends wireRecord({
  /** One of `RankType`. */
  type: u8,
  selfRank: u8,
  totalPage: u8,
  count: u8,
}) {
  ranks: RankItemInfo[] = []

  /** The format of rows in an unknown ranking is not known, so they are not read. */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (KNOWN_RANKING_TYPES.includes(this.type))
      this.ranks = times(this.count, record(RankItemInfo)).read(bytes)
    return this
  }

  override writeTo(bytes: ByteArray) {
    this.count = this.ranks.length
    super.writeTo(bytes)
    times(this.count, record(RankItemInfo)).write(bytes, this.ranks)
  }
}

/** The reply with the best player of the demon tower. */
export class YaotaRanking extends wireRecord({
  selfRank: u8,
  /** The best player. The list is empty if there is none yet. */
  bazhu: list(i8, record(CopyBazhuInfo)),
}) {}

/** The reply with the ranking of the club war. */
export class JiazuWarRanking extends wireRecord({
  /** The page and the number of rows that the client has requested. */
  page: i8,
  rows: i8,
  selfScore: i32,
  selfRank: i16,
  ranks: list(i8, record(RankJiazuWarItemInfo)),
}) {}

/** The reply with the ranking of the duels. */
export class DoushenRanking extends wireRecord({ entries: list(i16, record(RankDouShenItemInfo)) }) {}

/** The reply with the player's own state in the duels. Its fields are named as in `RankInfo`. */
export class DoushenState extends wireRecord({
  doushenSelfRank: i32,
  doushenAwardState: i8,
  doushenAwardRank: i32,
  doushenCount: i8,
  doushenCD: i32,
  doushenActiveTimes: i8,
  doushenActiveFight: i32,
  doushenFightCount: i16,
}) {}

/** The reply with the ranking of the melee. */
export class LuanDou2Ranking extends wireRecord({
  ranks: list(i8, record(RankLuanDou2ItemInfo)),
  selfRank: i8,
  selfScore: i32,
}) {}

/** The reply with the ranking of the war of gods. */
export class WushenRanking extends wireRecord({
  selfLayer: i8,
  selfRank: i8,
  /** The rows by layer of the war of gods. Each layer has its own ranks. */
  layers: list(i8, list(i8, record(RankWuShenItemInfo))),
}) {}

/** The reply with the ranking of the war of kings. */
export class WarOfKingsRanking extends wireRecord({
  selfRank: i8,
  selfScore: i32,
  ranks: list(i8, record(RankWarOfKingsItemInfo)),
}) {}
