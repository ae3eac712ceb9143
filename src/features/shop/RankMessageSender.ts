import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'

/** The club war's rank is always asked for by its first page of five. */
const CLUB_WAR_PAGE = 1
const CLUB_WAR_ROWS = 5

/** Asks for rank lists; the rank model reads the answers. */
export class RankMessageSender {
  add() {
    const { messageManager: transport } = facade
    transport.addSocketHandler(ProtocolCodes.WUSHEN_RANK, bytes => gameData.rankInfo.initWushenRank(bytes))
    transport.addSocketHandler(ProtocolCodes.LUANDOU2_RANK, bytes =>
      gameData.rankInfo.initLuanDou2Rank(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.JIAZU_WAR_SIGNRANK, bytes =>
      gameData.rankInfo.initJiazuWarInfo(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.COMMONRANK_INFO, bytes => gameData.rankInfo.initRankInfo(bytes))
    transport.addSocketHandler(ProtocolCodes.COPYRANK_BAZHU, bytes =>
      gameData.rankInfo.initCopyYaotaRankInfo(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.DOUSHEN_RANK, bytes => gameData.rankInfo.initDoushenRank(bytes))
    transport.addSocketHandler(ProtocolCodes.DOUSHEN_INFO, bytes => gameData.rankInfo.initDoushenInfo(bytes))
    transport.addSocketHandler(ProtocolCodes.WAR_OF_KINGS_RANK_INFO, bytes =>
      gameData.rankInfo.initWarOfKingsRank(bytes),
    )
  }

  /** One of the rank panel's eleven lists. */
  sendGetRankInfo(type: number, page: number, count: number) {
    facade.messageManager.write(ProtocolCodes.COMMONRANK_INFO, out => {
      out.writeByte(type)
      out.writeByte(page)
      out.writeByte(count)
    })
  }

  /** The best of the copy tower. */
  sendCopyRankInfo(page: number, count: number) {
    facade.messageManager.write(ProtocolCodes.COPYRANK_BAZHU, out => {
      out.writeByte(page)
      out.writeByte(count)
    })
  }

  sendGetJiazuWarRank() {
    facade.messageManager.write(ProtocolCodes.JIAZU_WAR_SIGNRANK, out => {
      out.writeByte(CLUB_WAR_PAGE)
      out.writeByte(CLUB_WAR_ROWS)
    })
  }

  sendGetDouShenWarRank() {
    facade.messageManager.sendCode(ProtocolCodes.DOUSHEN_RANK)
  }

  sendGetDouShenWarInfo() {
    facade.messageManager.sendCode(ProtocolCodes.DOUSHEN_INFO)
  }

  sendGetWuShenRank() {
    facade.messageManager.sendCode(ProtocolCodes.WUSHEN_RANK)
  }

  sendGetLuanDou2Rank() {
    facade.messageManager.sendCode(ProtocolCodes.LUANDOU2_RANK)
  }

  sendGetWarOfKingsRank() {
    facade.messageManager.sendCode(ProtocolCodes.WAR_OF_KINGS_RANK_INFO)
  }
}
