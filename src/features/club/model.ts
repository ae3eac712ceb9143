import type { Made, Model } from '../Model'
import { ClubInfo } from './ClubInfo'
import { ClubList } from './ClubList'
import { ClubMessageSender } from './ClubMessageSender'
import { FamilyTreasuresInfo } from './FamilyTreasuresInfo'
import { FamilyTreasuresMessageSender } from './FamilyTreasuresMessageSender'

const sessionState = {
  clubInfo: () => new ClubInfo(),
  clubItemList: () => new ClubList(),
  familyTreasuresInfo: () => new FamilyTreasuresInfo(),
}

const senders = {
  clubMessageSender: () => new ClubMessageSender(),
  familyTreasuresMessageSender: () => new FamilyTreasuresMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders }
