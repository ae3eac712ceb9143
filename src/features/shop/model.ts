import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Made, Model } from '../Model'
import { RankInfo } from './RankInfo'
import { RankMessageSender } from './RankMessageSender'
import { StatMessageSender } from './StatMessageSender'

const state = {
  rankInfo: () => {
    const info = new RankInfo()
    info.init()
    return info
  },
}

const senders = {
  statMessageSender: () => new StatMessageSender(),
  rankMessageSender: () => new RankMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof state> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { state, senders, replies }

function replies() {
  const { messageManager: transport } = facade
  transport.addSocketHandler(ProtocolCodes.VIP_INFO, bytes => gameData.statInfo.getVipAwardInfo(bytes))
  transport.addSocketHandler(ProtocolCodes.VIP_LEVEL, bytes =>
    gameData.selfPlayerInfo?.setVipLevel(bytes.readShort()),
  )
}
