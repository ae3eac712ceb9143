import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { duelRules } from '../events/eventRules'
import type { RankDouShenItemInfo } from './RankDouShenItemInfo'
import * as rankings from './rankings'
import type * as records from './rankRecords'

/** Rankings that show the club of each player. */
const RANKINGS_WITH_CLUB_NAMES: readonly number[] = [rankings.RankType.xianWei, rankings.RankType.check]
const NO_CLUB_TEXT = '无'
const EMPTY_RANKING: ReadonlyMap<number, records.RankItemInfo> = new Map()

const TOP_RANK_COUNT = 3
/** How many times a player can enter the melee. */
const MAX_MELEE_ENTRIES = 15
/** How many times a player can enter the war of gods. */
const MAX_WAR_OF_GODS_ENTRIES = 5

/** All rankings, as last sent by the server. They are cleared every hour. */
export class RankInfo extends EventDispatcher {
  // ---- the rank window. All maps have the `RankType` as their key.

  /** The player's own rank in each ranking; 0 if he has none. */
  readonly personalRanksList = new Map<number, number>()
  /** The number of pages of each ranking. */
  readonly totalPageList = new Map<number, number>()
  /** How many rows the last reply with each ranking contained. */
  readonly lengthList = new Map<number, number>()
  /** The rows of each ranking, by rank. */
  private readonly rankLists = new Map<number, ReadonlyMap<number, records.RankItemInfo>>()

  // ---- the demon tower

  copyYaotaSelfRank = 0
  /** The player who has come highest in the demon tower. */
  copyYaotaBazhuInfo: records.CopyBazhuInfo | null = null

  // ---- the club war

  jiazuWarRanks: readonly records.RankJiazuWarItemInfo[] = []
  jiazuWarSelfScore = 0
  jiazuWarSelfRank = 0

  // ---- duels

  /** The first three rows of the duel ranking, by rank. `doushenRanks` contains the other rows. */
  doushenTopList: ReadonlyMap<number, RankDouShenItemInfo> = new Map()
  doushenRanks: readonly RankDouShenItemInfo[] = []
  doushenSelfRank = 0
  /** The number of duels that the player can still fight. */
  doushenCount = 0
  /** When the player gets one of his used duels back, in seconds of the server's clock. */
  doushenCD = 0
  /** How long it takes until the player gets a used duel back, in seconds. */
  readonly doushenCDTime = duelRules.returnTime
  /** 1 while the player can claim a reward of the duel ranking. */
  doushenAwardState = 0
  // The server also sends the following values, but the client does not use them.
  doushenAwardRank = 0
  doushenActiveTimes = 0
  doushenActiveFight = 0
  doushenFightCount = 0

  // ---- the war of gods

  wushenRanks: readonly records.RankWuShenItemInfo[] = []
  wushenSelfRank = 0
  wushenSelfLayer = 0
  wushenJoinTimes = MAX_WAR_OF_GODS_ENTRIES

  // ---- the melee

  luanDou2Ranks: readonly records.RankLuanDou2ItemInfo[] = []
  luanDou2SelfRank = 0
  luanDou2SelfScore = 0
  /** How many times the player can still enter the melee. The page of the melee sets it with `initLuanDou2Times`. */
  luanDou2JoinTimes = 5

  // ---- the war of kings

  warOfKingsRanks: readonly records.RankWarOfKingsItemInfo[] = []
  warOfKingsSelfRank = 0
  warOfKingsSelfScore = 0

  /** Adds the listener here and not in the constructor, because `facade` must exist. */
  init() {
    facade.dispatcher.addEventListener(EventNames.global_hourUpdate, this.clearData, this)
  }

  // ---- the rank window

  /** Reads a ranking of the rank window, which replaces the previous one of its type. */
  initRankInfo(bytes: ByteArray) {
    const { type, selfRank, totalPage, count, ranks } = new rankings.CommonRanking().readFrom(bytes)
    const showsClub = RANKINGS_WITH_CLUB_NAMES.includes(type)
    if (showsClub) for (const row of ranks) row.clubName ||= NO_CLUB_TEXT
    this.personalRanksList.set(type, selfRank)
    this.totalPageList.set(type, totalPage)
    this.lengthList.set(type, count)
    this.rankLists.set(type, new Map(ranks.map(row => [row.rank, row])))
    this.tell(EventNames.common_rankInfoUpdate, type)
  }

  /** The rows of a ranking in the rank window, by rank. `type` is one of `RankType`. */
  getRankList(type: number) {
    return this.rankLists.get(type) ?? EMPTY_RANKING
  }

  // ---- duels

  /** Reads the ranking of the duels. */
  initDoushenRank(bytes: ByteArray) {
    const { entries } = new rankings.DoushenRanking().readFrom(bytes)
    this.doushenTopList = new Map(entries.slice(0, TOP_RANK_COUNT).map((entry, i) => [i + 1, entry]))
    this.doushenRanks = entries.slice(TOP_RANK_COUNT)
    this.tell(EventNames.common_rankDoushenRankUpdate)
  }

  /**
   * Reads the player's own state in the duels. The fields of the message have the same names as those of this class.
   */
  initDoushenInfo(bytes: ByteArray) {
    Object.assign(this, new rankings.DoushenState().readFrom(bytes))
    this.tell(EventNames.common_rankDoushenInfoUpdate)
  }

  /** Counts a duel that the player has fought. He gets it back after `doushenCDTime`. */
  reduceDoushenCount() {
    this.doushenCount--
    const now = gameData.serverTime.getSystemTimeSec()
    const isNoneRestoring = this.doushenCD <= now
    if (isNoneRestoring) this.doushenCD = now + this.doushenCDTime
    this.tell(EventNames.common_doushenCountUpdate)
  }

  getDoushenItemByRank(rank: number) {
    return [...this.doushenRanks, ...this.doushenTopList.values()].find(entry => entry.rank === rank)
  }

  // ---- copies and events

  /** Reads the ranking of the demon tower. */
  initCopyYaotaRankInfo(bytes: ByteArray) {
    const { selfRank, bazhu } = new rankings.YaotaRanking().readFrom(bytes)
    this.copyYaotaSelfRank = selfRank
    this.copyYaotaBazhuInfo = bazhu[0] ?? null
    this.tell(EventNames.common_rankCopyUpdate)
  }

  /** Reads the ranking of the club war. */
  initJiazuWarInfo(bytes: ByteArray) {
    const ranking = new rankings.JiazuWarRanking().readFrom(bytes)
    this.jiazuWarSelfScore = ranking.selfScore
    this.jiazuWarSelfRank = ranking.selfRank
    this.jiazuWarRanks = ranking.ranks.sort(byRank)
    this.tell(EventNames.common_rankJiazuWarUpdate)
  }

  /** Reads the ranking of the war of gods, and sorts it by layer, the highest first, and then by rank. */
  initWushenRank(bytes: ByteArray) {
    const { selfLayer, selfRank, layers } = new rankings.WushenRanking().readFrom(bytes)
    this.wushenSelfLayer = selfLayer
    this.wushenSelfRank = selfRank
    this.wushenRanks = layers.flat().sort((one, other) => other.layer - one.layer || byRank(one, other))
    this.tell(EventNames.common_rankWushenRankUpdate)
  }

  /** Reads the ranking of the melee. */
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

  /** Resets how often the player can enter the melee. */
  initLuanDou2Times() {
    this.luanDou2JoinTimes = MAX_MELEE_ENTRIES
  }

  /** Resets how often the player can enter the war of gods. */
  initWushenTimes() {
    this.wushenJoinTimes = MAX_WAR_OF_GODS_ENTRIES
  }

  /** Clears a ranking of the rank window; `type` is one of `RankType`. */
  clearRankList(type: number) {
    this.rankLists.delete(type)
  }

  /** Clears the ranking of the demon tower. */
  clearCopyYaTaRankInfo() {
    this.copyYaotaBazhuInfo = null
  }

  /** Clears the ranking of the club war. */
  clearJiazuWarRanks() {
    this.jiazuWarRanks = []
  }

  /** Clears the ranking of the duels. */
  clearDoushenRank() {
    this.doushenTopList = new Map()
    this.doushenRanks = []
  }

  /** Clears the ranking of the melee. */
  clearLuanDou2Ranks() {
    this.luanDou2Ranks = []
  }

  /** Clears the ranking of the war of gods. */
  clearWushenRanks() {
    this.wushenRanks = []
  }

  clearWarOfKingsRanks() {
    this.warOfKingsRanks = []
  }

  /** Clears all rankings. Views that are already open keep their rows. */
  clearData() {
    this.personalRanksList.clear()
    this.totalPageList.clear()
    this.lengthList.clear()
    this.rankLists.clear()
    this.clearCopyYaTaRankInfo()
    this.clearJiazuWarRanks()
    this.jiazuWarSelfScore = 0
    this.jiazuWarSelfRank = 0
    this.clearDoushenRank()
    Object.assign(this, new rankings.DoushenState())
    this.clearWushenRanks()
    this.wushenSelfLayer = 0
    this.wushenSelfRank = 0
    this.clearLuanDou2Ranks()
    this.luanDou2SelfRank = 0
    this.luanDou2SelfScore = 0
    this.luanDou2JoinTimes = 0
    this.clearWarOfKingsRanks()
    this.warOfKingsSelfRank = 0
    this.warOfKingsSelfScore = 0
  }
}

function byRank(one: { rank: number }, other: { rank: number }) {
  return one.rank - other.rank
}
