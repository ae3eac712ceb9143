import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ChatRecord } from '../../net/ChatRecord'
import { type Message, message } from '../../net/message'
import { num64, record, str, u8 } from '../../net/wire'

/** In letters. The game's own input takes far less, but not everybody who writes has it. */
export const LONGEST_LINE = 100
/** To all a player may speak from this level on, and after so many seconds again. */
export const WORLD_LEVEL = 30
export const WORLD_INTERVAL = 10

/** In public the player's own nick and id, in private those of whom he writes to. */
export const chatRequest = message(ProtocolCodes.CHAT_MESSAGE, {
  channel: u8,
  unused: u8,
  nick: str,
  userId: num64,
  text: str,
})

export const chatReply: Message<ChatRecord> = { code: ProtocolCodes.CHAT_MESSAGE, ...record(ChatRecord) }

/** The words that nobody may send, with three strokes between them. */
export const blockedWordsReply = message(ProtocolCodes.CHAT_FILT, { words: str })
