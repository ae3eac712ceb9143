import type { Made, Model } from '../Model'
import { HomeInfo } from './HomeInfo'
import { HomeMessageSender } from './HomeMessageSender'

const sessionState = {
  homeInfo: () => new HomeInfo(),
}

const senders = {
  homeMessageSender: () => new HomeMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
