import { gameData } from '../../src/core/roots'
import type { ChatInfo } from '../../src/features/social/ChatInfo'

/** The lines that the chat gets from now on, each with its channel where it comes with one. */
export function chatLines() {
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
