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
  xianWei: 2,
  check: 3,
  fashion: 4,
  rider: 5,
  pet: 6,
  wing: 7,
  footPrint: 8,
  fabao: 9,
  zhenLing: 10,
  shenJiang: 11,
} as const
const TYPES: readonly number[] = Object.values(RankType)

// ---- what the server answers; 0 is no place

export class CommonRanking extends wireRecord({
  /** One of `RankType`. */
  type: u8,
  selfRank: u8,
  totalPage: u8,
  count: u8,
}) {
  ranks: RankItemInfo[] = []

  /** What stands in the rows of a ranking that is not in the table, nobody knows. */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (TYPES.includes(this.type)) this.ranks = times(this.count, record(RankItemInfo)).read(bytes)
    return this
  }

  override writeTo(bytes: ByteArray) {
    this.count = this.ranks.length
    super.writeTo(bytes)
    times(this.count, record(RankItemInfo)).write(bytes, this.ranks)
  }
}

export class YaotaRanking extends wireRecord({
  selfRank: u8,
  /** Nobody or one. */
  bazhu: list(i8, record(CopyBazhuInfo)),
}) {}

export class JiazuWarRanking extends wireRecord({
  /** As it was asked for. */
  page: i8,
  rows: i8,
  selfScore: i32,
  selfRank: i16,
  ranks: list(i8, record(RankJiazuWarItemInfo)),
}) {}

export class DoushenRanking extends wireRecord({ entries: list(i16, record(RankDouShenItemInfo)) }) {}

/** The fields are those of `RankInfo`. */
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

export class LuanDou2Ranking extends wireRecord({
  ranks: list(i8, record(RankLuanDou2ItemInfo)),
  selfRank: i8,
  selfScore: i32,
}) {}

export class WushenRanking extends wireRecord({
  selfLayer: i8,
  selfRank: i8,
  /** Each with its own places. */
  layers: list(i8, list(i8, record(RankWuShenItemInfo))),
}) {}

export class WarOfKingsRanking extends wireRecord({
  selfRank: i8,
  selfScore: i32,
  ranks: list(i8, record(RankWarOfKingsItemInfo)),
}) {}
