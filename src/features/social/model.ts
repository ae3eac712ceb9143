import type { Made, Model } from '../Model'
import { ChatInfo } from './ChatInfo'
import { FaceInfo } from './FaceInfo'
import { FriendList } from './FriendList'
import { addFriendReplies } from './friendReplies'
import { MailList } from './MailList'
import { MarryOathInfo } from './MarryOathInfo'
import { MarryOathMessageSender } from './MarryOathMessageSender'
import { addMailReplies } from './mailReplies'
import { PlayerNoticeMessageSender } from './PlayerNoticeMessageSender'

const sessionState = {
  mailItemList: () => new MailList(),
  friendList: () => new FriendList(),
  marryOathInfo: () => new MarryOathInfo(),
  chatInfo: () => new ChatInfo(),
}

const senders = {
  playerNoticeMessageSender: () => new PlayerNoticeMessageSender(),
  marryOathMessageSender: () => new MarryOathMessageSender(),
}

const keptAfterLogout = {
  faceInfo: () => new FaceInfo(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState>, Made<typeof keptAfterLogout> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, keptAfterLogout, senders, addReplyHandlers }

function addReplyHandlers() {
  addMailReplies()
  addFriendReplies()
}
