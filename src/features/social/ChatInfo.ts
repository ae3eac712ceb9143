import { EventDispatcher } from '../../core/EventDispatcher'
import type { ChatItemInfo } from './ChatItemInfo'

/** What is said, by channel and by friend. */
export class ChatInfo extends EventDispatcher {
  /** Of all private talks. */
  getUnreadCount() {
    return 0
  }

  /** Somebody who has said something that the player has not seen. */
  getAUnreadPlayerId(): number | undefined {
    return undefined
  }

  deleteChatById(_userId: number) {}

  /** Sender, time in seconds and text of each. */
  setOffLineMessage(_messages: [number, number, string][]) {}

  addChatItem(_item: ChatItemInfo) {}

  /** Downloads it first where that is needed. */
  playVoice(_item: ChatItemInfo) {}

  /** Sends a voice again that did not reach the others; the callback hears whether it does now. */
  updateVoice(_item: ChatItemInfo, _callback: (result: boolean) => void, _target: unknown) {}

  appendSystemItem(_text: string, _isNotice?: boolean) {}
  clearData() {}
}
