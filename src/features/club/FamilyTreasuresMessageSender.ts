import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './treasureMessages'

/** Sends and receives the messages of club treasures. */
export class FamilyTreasuresMessageSender {
  add() {
    const { familyTreasuresInfo } = gameData
    const { messageManager } = facade
    messageManager.addSocketHandler(messages.treasuresReply.code, bytes =>
      familyTreasuresInfo.updateBaseInfo(bytes),
    )
    messageManager.addSocketHandler(messages.ownBoxesReply.code, bytes =>
      familyTreasuresInfo.updateMyTreasures(bytes),
    )
    messageManager.addSocketHandler(messages.memberBoxesReply.code, bytes =>
      familyTreasuresInfo.updateHelpList(bytes),
    )
  }

  /** Requests the boxes on offer and what the player has done today. */
  getBaseInfo() {
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_BASE_INFO)
  }

  /** Digs for the offered box with this `position`. */
  openTreasures(position: number) {
    facade.messageManager.post(messages.digRequest, { position })
  }

  /** Replaces the boxes on offer. */
  familyTreasuresFresh() {
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_FRESH)
  }

  /** Asks the club to help with one of the player's own boxes. */
  forHelp(id: number) {
    facade.messageManager.post(messages.askHelpRequest, { id })
  }

  /** Claims one of the player's own boxes. */
  getAward(id: number) {
    facade.messageManager.post(messages.claimBoxRequest, { id })
  }

  /** Helps another member to dig out his box (挖宝). */
  helpWabao(ownerId: number, id: number) {
    facade.messageManager.post(messages.helpRequest, { ownerId, id })
  }

  /** Claims the reward for the box with which the player has helped. */
  getHelpAward() {
    console.log('协助奖励---')
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD)
  }
}
