import { gameData } from '../../src/core/roots'
import type { ChatInfo } from '../../src/features/social/ChatInfo'

/** Replaces the chat and collects its lines from now on, with the channel in front of those that players wrote. */
export function recordChat() {
  const lines: string[] = []
  Object.assign(gameData.chatInfo, {
    appendSystemItem: text => lines.push(text),
    addChatItem: ({ channel, message }) => lines.push(`${channel} ${message}`),
    playVoice() {},
    updateVoice() {},
    deleteChatById() {},
    setOffLineMessage() {},
    clearData() {},
  } satisfies Partial<ChatInfo>)
  return lines
}
