import { gameData } from '../../src/core/roots'

/** The system lines that the chat gets from now on. */
export function chatLines() {
  const lines: string[] = []
  gameData.chatInfo = {
    appendSystemItem: text => lines.push(text),
    addChatItem() {},
    deleteChatById() {},
    setOffLineMessage() {},
    clearData() {},
  }
  return lines
}
