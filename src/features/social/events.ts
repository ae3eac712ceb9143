import type { ChatItemInfo } from './ChatItemInfo'
import type { FriendRequest } from './FriendList'

declare module '../../data/EventData' {
  interface EventData {
    chat_addItem: ChatItemInfo
    /** User id of the friend whose chat should open; undefined for the first friend in the list. */
    common_friendSelectItem: number | undefined
    /** User id of the friend. */
    common_addFriend: number
    common_deleteFriend: number
    /** The new request; undefined when requests were removed. */
    common_friendResponseUpdate: FriendRequest | undefined
    /** The chosen friend and his place: 1 is the spouse or the second member of an oath, 2 its third member. */
    marry_chooseFriend: { id: number; pos: number }
    /** Id of the mail. */
    common_mailReadUpdate: number
    common_mailFetchUpdate: number
    common_mailDelete: number
    /** How many mails are unread or have unclaimed attachments; -1 without any mail. */
    mainmenu_mailBtn: number
  }
}
