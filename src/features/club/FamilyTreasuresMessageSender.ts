import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './treasureMessages'

/** Sends and receives the messages of club treasures. */
export class FamilyTreasuresMessageSender {
  add() {
    const { familyTreasuresInfo: info } = gameData
    const { messageManager: transport } = facade
    transport.addSocketHandler(messages.treasuresReply.code, bytes => info.updateBaseInfo(bytes))
    transport.addSocketHandler(messages.ownBoxesReply.code, bytes => info.updateMyTreasures(bytes))
    transport.addSocketHandler(messages.memberBoxesReply.code, bytes => info.updateHelpList(bytes))
  }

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

  getAward(id: number) {
    facade.messageManager.post(messages.claimBoxRequest, { id })
  }

  helpWabao(userId: number, id: number) {
    facade.messageManager.post(messages.helpRequest, { userId, id })
  }

  /** Claims the reward for the box with which the player has helped. */
  getHelpAward() {
    console.log('协助奖励---')
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD)
  }
}
