import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { drawAwardRequest, drawRequest } from './welfareMessages'

/** Draws from the lucky treasure and takes its cumulative awards. */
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

  /** 1 draws once, 2 ten times. */
  sendPickAward(kind: number) {
    facade.messageManager.post(drawRequest, { kind })
  }

  /** The award boxes count from 1. */
  sendGetLuckyAward(index: number) {
    facade.messageManager.post(drawAwardRequest, { index })
  }
}
