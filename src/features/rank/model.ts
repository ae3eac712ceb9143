import type { Made, Model } from '../Model'
import { RankInfo } from './RankInfo'
import { RankMessageSender } from './RankMessageSender'

const state = {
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
  interface GameData extends Made<typeof state> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { state, senders }
