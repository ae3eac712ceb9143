import type { ChatItemInfo } from './ChatItemInfo'
import type { FriendRequest } from './FriendList'

declare module '../../data/EventData' {
  interface EventData {
    chat_addItem: ChatItemInfo
    /** The friend to talk to; without one the first of the list. */
    common_friendSelectItem: number | undefined
    /** Friends by their ids. */
    common_addFriend: number
    common_deleteFriend: number
    /** The new request; none when all are gone. */
    common_friendResponseUpdate: FriendRequest | undefined
    /** Who was picked, for which place: 1 the spouse or the second of an oath, 2 its third. */
    marry_chooseFriend: { id: number; pos: number }
    /** Mails by their ids. */
    common_mailReadUpdate: number
    common_mailFetchUpdate: number
    common_mailDelete: number
    /** How many letters want to be read or emptied; -1 without any letter. */
    mainmenu_mailBtn: number
  }
}
