import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Made, Model } from '../Model'
import { StatMessageSender } from './StatMessageSender'

const senders = {
  statMessageSender: () => new StatMessageSender(),
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { senders, addReplyHandlers }

function addReplyHandlers() {
  const { messageManager } = facade
  messageManager.addSocketHandler(ProtocolCodes.VIP_INFO, bytes => gameData.statInfo.getVipAwardInfo(bytes))
  messageManager.addSocketHandler(ProtocolCodes.VIP_LEVEL, bytes =>
    gameData.selfPlayerInfo?.setVipLevel(bytes.readShort()),
  )
}
