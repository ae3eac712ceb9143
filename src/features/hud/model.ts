import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Made, Model } from '../Model'
import { ActivityIconList } from './ActivityIconList'
import { GameSetting } from './GameSetting'

const sessionState = {
  activityIconList: () => new ActivityIconList(),
}

const keptAfterLogout = {
  gameSetting: () => new GameSetting(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState>, Made<typeof keptAfterLogout> {}
}

export const model: Model = { sessionState, keptAfterLogout, addReplyHandlers }

function addReplyHandlers() {
  const { messageManager } = facade
  const { activityIconList } = gameData
  messageManager.addSocketHandler(ProtocolCodes.ACTIVITY_ICON_CONFIG, bytes =>
    activityIconList.initActivityIcon(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.TIMING_ICON_UPDATE, bytes =>
    activityIconList.initTimingIcon(bytes),
  )
}
