import { ProtocolCodes } from '../../data/ProtocolCodes'
import { ChatRecord } from '../../net/ChatRecord'
import { type Message, message } from '../../net/message'
import { bool, num64, record, str, u8 } from '../../net/wire'

/** In characters. The chat's input allows far less, but a message could also come from another client. */
export const MAX_MESSAGE_LENGTH = 100
/** The level that players need to write in the world channel. */
export const MIN_WORLD_CHAT_LEVEL = 30
/** Seconds between two messages of a player in the world channel. */
export const WORLD_CHAT_INTERVAL = 10

/** `nick` and `userId` belong to the recipient of a private message; in public channels to the sender himself. */
export const chatRequest = message(ProtocolCodes.CHAT_MESSAGE, {
  channel: u8,
  unused: u8,
  nick: str,
  userId: num64,
  text: str,
})

/**
 * Confirms a message that contained private messages. It uses the code of the heartbeat, which has no content: a server
 * that does not know it takes it for one more heartbeat.
 */
export const whisperReceipt = message(ProtocolCodes.HEARTBEAT, { isReceived: bool })

export const chatReply: Message<ChatRecord> = { code: ProtocolCodes.CHAT_MESSAGE, ...record(ChatRecord) }

/** Words that players may not send, separated by "|||". */
export const blockedWordsReply = message(ProtocolCodes.CHAT_FILT, { words: str })
