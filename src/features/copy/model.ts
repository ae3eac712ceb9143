import type { Made, Model } from '../Model'
import { BossItemList } from './BossItemList'
import { CopyInfo } from './CopyInfo'
import { CopyMessageSender } from './CopyMessageSender'

const sessionState = {
  copyInfo: () => new CopyInfo(),
  bossItemList: () => new BossItemList(),
}

const senders = {
  copyMessageSender: () => new CopyMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
