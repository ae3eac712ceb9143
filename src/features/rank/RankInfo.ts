import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { duelRules } from '../events/eventRules'
import type { RankDouShenItemInfo } from './RankDouShenItemInfo'
import * as rankings from './rankings'
import type * as records from './rankRecords'

/** Rankings that show the club of each player. */
const TYPES_WITH_CLUB: readonly number[] = [rankings.RankType.xianWei, rankings.RankType.check]
const NO_CLUB = '无'
const EMPTY: ReadonlyMap<number, records.RankItemInfo> = new Map()

const TOP_PLACES = 3
/** How many times a player can enter the melee and the war of gods. */
const LUANDOU2_TIMES = 15
const WUSHEN_TIMES = 5

/** All rankings, as last sent by the server. They are cleared every hour. */
export class RankInfo extends EventDispatcher {
  // The rank window, by `RankType`: the player's own place, the number of pages and the number of rows.
  readonly personalRanksList = new Map<number, number>()
  readonly totalPageList = new Map<number, number>()
  readonly lengthList = new Map<number, number>()
  private readonly rankLists = new Map<number, ReadonlyMap<number, records.RankItemInfo>>()

  /** 0 without a place, like in all other rankings. */
  copyYaotaSelfRank = 0
  copyYaotaBazhuInfo: records.CopyBazhuInfo | null = null

  /** The club war. */
  jiazuWarRanks: readonly records.RankJiazuWarItemInfo[] = []
  jiazuWarSelfScore = 0
  jiazuWarSelfRank = 0

  /** The first three places in the ranking of duels; `doushenRanks` contains the others. */
  doushenTopList: ReadonlyMap<number, RankDouShenItemInfo> = new Map()
  doushenRanks: readonly RankDouShenItemInfo[] = []
  doushenSelfRank = 0
  doushenCount = 0
  /** When a used duel is restored, in seconds of the server's clock; `doushenCDTime` is how long that takes. */
  doushenCD = 0
  readonly doushenCDTime = duelRules.returnTime
  /** 1 while the player can claim a reward of the duel ranking. */
  doushenAwardState = 0
  doushenAwardRank = 0
  doushenActiveTimes = 0
  doushenActiveFight = 0
  doushenFightCount = 0

  /** The war of gods. */
  wushenRanks: readonly records.RankWuShenItemInfo[] = []
  wushenSelfRank = 0
  wushenSelfLayer = 0
  wushenJoinTimes = WUSHEN_TIMES

  /** The melee. */
  luanDou2Ranks: readonly records.RankLuanDou2ItemInfo[] = []
  luanDou2SelfRank = 0
  luanDou2SelfScore = 0
  luanDou2JoinTimes = 5

  warOfKingsRanks: readonly records.RankWarOfKingsItemInfo[] = []
  warOfKingsSelfRank = 0
  warOfKingsSelfScore = 0

  /** Not in the constructor, because it needs the managers of `facade`. */
  init() {
    facade.dispatcher.addEventListener(EventNames.global_hourUpdate, this.clearData, this)
  }

  // ---- the rank window

  initRankInfo(bytes: ByteArray) {
    const { type, selfRank, totalPage, count, ranks } = new rankings.CommonRanking().readFrom(bytes)
    if (TYPES_WITH_CLUB.includes(type)) for (const row of ranks) row.clubName ||= NO_CLUB
    this.personalRanksList.set(type, selfRank)
    this.totalPageList.set(type, totalPage)
    this.lengthList.set(type, count)
    this.rankLists.set(type, new Map(ranks.map(row => [row.rank, row])))
    this.tell(EventNames.common_rankInfoUpdate, type)
  }

  /** The rows by place; `type` is one of `RankType`. */
  getRankList(type: number) {
    return this.rankLists.get(type) ?? EMPTY
  }

  // ---- duels

  initDoushenRank(bytes: ByteArray) {
    const { entries } = new rankings.DoushenRanking().readFrom(bytes)
    this.doushenTopList = new Map(entries.slice(0, TOP_PLACES).map((entry, i) => [i + 1, entry]))
    this.doushenRanks = entries.slice(TOP_PLACES)
    this.tell(EventNames.common_rankDoushenRankUpdate)
  }

  /** The player's own state in the duels. */
  initDoushenInfo(bytes: ByteArray) {
    Object.assign(this, new rankings.DoushenState().readFrom(bytes))
    this.tell(EventNames.common_rankDoushenInfoUpdate)
  }

  /** Counts a duel that the player has fought. It is restored after `doushenCDTime`. */
  reduceDoushenCount() {
    this.doushenCount--
    const now = gameData.serverTime.getSystemTimeSec()
    if (this.doushenCD <= now) this.doushenCD = now + this.doushenCDTime
    this.tell(EventNames.common_doushenCountUpdate)
  }

  getDoushenItemByRank(rank: number) {
    return [...this.doushenRanks, ...this.doushenTopList.values()].find(entry => entry.rank === rank)
  }

  // ---- copies and events

  /** The demon tower. */
  initCopyYaotaRankInfo(bytes: ByteArray) {
    const { selfRank, bazhu } = new rankings.YaotaRanking().readFrom(bytes)
    this.copyYaotaSelfRank = selfRank
    this.copyYaotaBazhuInfo = bazhu[0] ?? null
    this.tell(EventNames.common_rankCopyUpdate)
  }

  /** The club war. */
  initJiazuWarInfo(bytes: ByteArray) {
    const ranking = new rankings.JiazuWarRanking().readFrom(bytes)
    this.jiazuWarSelfScore = ranking.selfScore
    this.jiazuWarSelfRank = ranking.selfRank
    this.jiazuWarRanks = ranking.ranks.sort(byRank)
    this.tell(EventNames.common_rankJiazuWarUpdate)
  }

  /** Sorted by layer, the highest first, and then by place. */
  initWushenRank(bytes: ByteArray) {
    const { selfLayer, selfRank, layers } = new rankings.WushenRanking().readFrom(bytes)
    this.wushenSelfLayer = selfLayer
    this.wushenSelfRank = selfRank
    this.wushenRanks = layers.flat().sort((one, other) => other.layer - one.layer || byRank(one, other))
    this.tell(EventNames.common_rankWushenRankUpdate)
  }

  /** The melee. */
  initLuanDou2Rank(bytes: ByteArray) {
    const { ranks, selfRank, selfScore } = new rankings.LuanDou2Ranking().readFrom(bytes)
    this.luanDou2Ranks = ranks.sort(byRank)
    this.luanDou2SelfRank = selfRank
    this.luanDou2SelfScore = selfScore
    this.tell(EventNames.common_rankLuanDou2RankUpdate)
  }

  initWarOfKingsRank(bytes: ByteArray) {
    const { selfRank, selfScore, ranks } = new rankings.WarOfKingsRanking().readFrom(bytes)
    this.warOfKingsSelfRank = selfRank
    this.warOfKingsSelfScore = selfScore
    this.warOfKingsRanks = ranks.sort(byRank)
    this.tell(EventNames.common_rankWarOfKingsRankUpdate)
  }

  initLuanDou2Times() {
    this.luanDou2JoinTimes = LUANDOU2_TIMES
  }

  initWushenTimes() {
    this.wushenJoinTimes = WUSHEN_TIMES
  }

  /** Clears a ranking of the rank window; `type` is one of `RankType`. */
  clearRankList(type: number) {
    this.rankLists.delete(type)
  }

  clearCopyYaTaRankInfo() {
    this.copyYaotaBazhuInfo = null
  }

  clearJiazuWarRanks() {
    this.jiazuWarRanks = []
  }

  clearDoushenRank() {
    this.doushenTopList = new Map()
    this.doushenRanks = []
  }

  clearLuanDou2Ranks() {
    this.luanDou2Ranks = []
  }

  clearWushenRanks() {
    this.wushenRanks = []
  }

  clearWarOfKingsRanks() {
    this.warOfKingsRanks = []
  }

  /** Views that are open keep the rows that they show. */
  clearData() {
    this.personalRanksList.clear()
    this.totalPageList.clear()
    this.lengthList.clear()
    this.rankLists.clear()
    this.clearCopyYaTaRankInfo()
    this.clearJiazuWarRanks()
    this.jiazuWarSelfScore = this.jiazuWarSelfRank = 0
    this.clearDoushenRank()
    Object.assign(this, new rankings.DoushenState())
    this.clearWushenRanks()
    this.wushenSelfLayer = this.wushenSelfRank = 0
    this.clearLuanDou2Ranks()
    this.luanDou2SelfRank = this.luanDou2SelfScore = this.luanDou2JoinTimes = 0
    this.clearWarOfKingsRanks()
    this.warOfKingsSelfRank = this.warOfKingsSelfScore = 0
  }
}

function byRank(one: { rank: number }, other: { rank: number }) {
  return one.rank - other.rank
}
