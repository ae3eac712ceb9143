import { GameEvent } from '../../core/GameEvent'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { BasePlayerInfo } from '../player/BasePlayerInfo'

/** One line of the chat. */
export class ChatItemInfo {
  /** Who says it; without an id and a nick the line is the system's own. */
  readonly playerInfo = new BasePlayerInfo()
  channel = 0
  toUserId = 0
  /** A text that begins with a blank is a voice message: " voice|uploaded|seconds|file". */
  message = ''
  /** When the line was made, as the server's clock shows it. */
  time = ''
  /** Not shown yet to the player to whom it was said. */
  unread = false
  /** The voice file is on this phone. */
  isDownLoad = false

  setUnread(value: boolean) {
    if (this.unread === value) return
    this.unread = value
    facade.dispatcher.dispatchEvent(new GameEvent(EventNames.chat_read, facade.dispatcher))
  }

  dispose() {
    this.playerInfo.dispose()
  }
}
