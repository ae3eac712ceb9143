import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './treasureMessages'

/** Carries the messages of the club's treasures. */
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

  /** Digs for an offer, by its place. */
  openTreasures(position: number) {
    facade.messageManager.post(messages.digRequest, { position })
  }

  /** Asks for other offers. */
  familyTreasuresFresh() {
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_FRESH)
  }

  /** Asks the club to help with an own box. */
  forHelp(id: number) {
    facade.messageManager.post(messages.askHelpRequest, { id })
  }

  getAward(id: number) {
    facade.messageManager.post(messages.claimBoxRequest, { id })
  }

  helpWabao(userId: number, id: number) {
    facade.messageManager.post(messages.helpRequest, { userId, id })
  }

  /** Of the box with which the player has helped. */
  getHelpAward() {
    console.log('协助奖励---')
    facade.messageManager.sendCode(ProtocolCodes.FAMILY_TREASURES_GET_HELP_AWARD)
  }
}
