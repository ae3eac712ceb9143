import type { Made, Model } from '../Model'
import { RankInfo } from './RankInfo'
import { RankMessageSender } from './RankMessageSender'

const sessionState = {
  rankInfo: () => {
    const info = new RankInfo()
    info.init()
    return info
  },
}

const senders = {
  rankMessageSender: () => new RankMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
