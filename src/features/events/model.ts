import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Made, Model } from '../Model'
import { ActivityInfo } from './ActivityInfo'
import { WarDatas } from './WarDatas'

const sessionState = {
  warDatas: () => new WarDatas(),
  activityInfo: () => new ActivityInfo(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

export const model: Model = { sessionState, addReplyHandlers }

function addReplyHandlers() {
  const { messageManager } = facade
  const { activityInfo } = gameData
  messageManager.addSocketHandler(ProtocolCodes.ACTIVITY_INFO, bytes => activityInfo.initInfo(bytes))
  messageManager.addSocketHandler(ProtocolCodes.ACTIVITY_AWARD, bytes => activityInfo.initAward(bytes))
  messageManager.addSocketHandler(ProtocolCodes.ACTIVITY_TOTAL, bytes =>
    activityInfo.initTotalActivity(bytes),
  )
}
