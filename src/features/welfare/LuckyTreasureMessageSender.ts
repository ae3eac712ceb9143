import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { drawAwardRequest, drawRequest } from './welfareMessages'

/** Sends and receives the messages of the lucky treasure, a lottery. */
export class LuckyTreasureMessageSender {
  add() {
    const { messageManager: transport } = facade
    transport.addSocketHandler(ProtocolCodes.LUKCY_TREASURE_INFO, bytes =>
      gameData.welfareInfo.setLuckyTreasureInfo(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.LUKCY_TREASURE_PICK, bytes =>
      gameData.welfareInfo.setLuckyTreasurePickInfo(bytes),
    )
  }

  /** Kind 1 draws once, kind 2 ten times. */
  sendPickAward(kind: number) {
    facade.messageManager.post(drawRequest, { kind })
  }

  /** Claims an award box, counted from 1. */
  sendGetLuckyAward(index: number) {
    facade.messageManager.post(drawAwardRequest, { index })
  }
}
