import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ChatRecord } from '../../net/ChatRecord'
import { type Message, message } from '../../net/message'
import { num64, record, str, u8 } from '../../net/wire'

/**
 * Longest message that the server accepts, in characters. The game's own input allows far less, but other clients
 * could send more.
 */
export const MAX_MESSAGE_LENGTH = 100
/** Rules of the world channel: the lowest level, and the seconds between two messages. */
export const MIN_WORLD_CHAT_LEVEL = 30
export const WORLD_CHAT_INTERVAL = 10

/** `nick` and `userId` are those of the recipient in private, and the sender's own in public channels. */
export const chatRequest = message(ProtocolCodes.CHAT_MESSAGE, {
  channel: u8,
  unused: u8,
  nick: str,
  userId: num64,
  text: str,
})

export const chatReply: Message<ChatRecord> = { code: ProtocolCodes.CHAT_MESSAGE, ...record(ChatRecord) }

/** The words that nobody may send, separated by "|||". */
export const blockedWordsReply = message(ProtocolCodes.CHAT_FILT, { words: str })
