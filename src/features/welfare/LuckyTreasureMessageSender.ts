import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { claimBoxRequest, drawRequest } from './welfareMessages'

/** Sends and receives the messages of the lucky treasure, a lottery. */
export class LuckyTreasureMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.addSocketHandler(ProtocolCodes.LUKCY_TREASURE_INFO, bytes =>
      gameData.welfareInfo.setLuckyTreasureInfo(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.LUKCY_TREASURE_PICK, bytes =>
      gameData.welfareInfo.setLuckyTreasurePickInfo(bytes),
    )
  }

  /** Draws a prize, or ten at once: `kind` is one of `DrawKind`. */
  sendPickAward(kind: number) {
    facade.messageManager.post(drawRequest, { kind })
  }

  /** Claims a reward box of the lucky treasure. The boxes count from 1. */
  sendGetLuckyAward(index: number) {
    facade.messageManager.post(claimBoxRequest, { index })
  }
}
