import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8 } from '../../net/wire'

/** `type` is one of `RankType`, and pages count from 1. */
export const rankingRequest = message(ProtocolCodes.COMMONRANK_INFO, { type: i8, page: i8, count: i8 })
export const copyRankingRequest = message(ProtocolCodes.COPYRANK_BAZHU, { page: i8, count: i8 })
export const jiazuWarRankingRequest = message(ProtocolCodes.JIAZU_WAR_SIGNRANK, { page: i8, count: i8 })

/** The ranking of the club war is always requested as one page of five rows. */
const CLUB_WAR_PAGE = 1
const CLUB_WAR_ROWS = 5

/** Requests the rankings, and passes the replies to `RankInfo`. */
export class RankMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.addSocketHandler(ProtocolCodes.WUSHEN_RANK, bytes =>
      gameData.rankInfo.initWushenRank(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.LUANDOU2_RANK, bytes =>
      gameData.rankInfo.initLuanDou2Rank(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.JIAZU_WAR_SIGNRANK, bytes =>
      gameData.rankInfo.initJiazuWarInfo(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.COMMONRANK_INFO, bytes =>
      gameData.rankInfo.initRankInfo(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.COPYRANK_BAZHU, bytes =>
      gameData.rankInfo.initCopyYaotaRankInfo(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.DOUSHEN_RANK, bytes =>
      gameData.rankInfo.initDoushenRank(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.DOUSHEN_INFO, bytes =>
      gameData.rankInfo.initDoushenInfo(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.WAR_OF_KINGS_RANK_INFO, bytes =>
      gameData.rankInfo.initWarOfKingsRank(bytes),
    )
  }

  /** Requests a page of a ranking in the rank window. `type` is one of `RankType`. */
  sendGetRankInfo(type: number, page: number, count: number) {
    facade.messageManager.post(rankingRequest, { type, page, count })
  }

  /** Requests the best player of the demon tower. */
  sendCopyRankInfo(page: number, count: number) {
    facade.messageManager.post(copyRankingRequest, { page, count })
  }

  /** Requests the ranking of the club war. */
  sendGetJiazuWarRank() {
    facade.messageManager.post(jiazuWarRankingRequest, { page: CLUB_WAR_PAGE, count: CLUB_WAR_ROWS })
  }

  /** Requests the ranking of the duels. */
  sendGetDouShenWarRank() {
    facade.messageManager.sendCode(ProtocolCodes.DOUSHEN_RANK)
  }

  /** Requests the player's own state in the duels. */
  sendGetDouShenWarInfo() {
    facade.messageManager.sendCode(ProtocolCodes.DOUSHEN_INFO)
  }

  /** Requests the ranking of the war of gods. */
  sendGetWuShenRank() {
    facade.messageManager.sendCode(ProtocolCodes.WUSHEN_RANK)
  }

  /** Requests the ranking of the melee. */
  sendGetLuanDou2Rank() {
    facade.messageManager.sendCode(ProtocolCodes.LUANDOU2_RANK)
  }

  sendGetWarOfKingsRank() {
    facade.messageManager.sendCode(ProtocolCodes.WAR_OF_KINGS_RANK_INFO)
  }
}
