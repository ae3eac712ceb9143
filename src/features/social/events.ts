import type { ChatItemInfo } from './ChatItemInfo'

declare module '../../data/EventData' {
  interface EventData {
    chat_addItem: ChatItemInfo
    /** The friend to talk to; without one the first of the list. */
    common_friendSelectItem: number | undefined
    /** Mails by their ids. */
    common_mailReadUpdate: number
    common_mailFetchUpdate: number
    common_mailDelete: number
    /** How many letters want to be read or emptied; -1 without any letter. */
    mainmenu_mailBtn: number
  }
}
