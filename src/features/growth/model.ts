import type { Made, Model } from '../Model'
import { AdvanceItemList } from './AdvanceItemList'
import { FashionInfo } from './FashionInfo'
import { FashionMessageSender } from './FashionMessageSender'

const sessionState = {
  fashionInfo: () => new FashionInfo(),
  advanceItemList: () => new AdvanceItemList(),
}

const senders = {
  fashionMessageSender: () => new FashionMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
