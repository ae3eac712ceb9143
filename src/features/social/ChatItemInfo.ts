import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { BasePlayerInfo } from '../player/BasePlayerInfo'

/** A voice message is sent as a text such as " voice|1|4|7_1000", see `formatVoice`. */
const VOICE_PATTERN = /^ voice\|([^|]*)\|(\d+)\|([^|]*)/

export interface VoiceMessage {
  /** Other players can only hear uploaded messages. */
  readonly isUploaded: boolean
  readonly seconds: number
  readonly file: string
}

/** One message of the chat. */
export class ChatItemInfo {
  /** The sender. Without an id and a nick it is a system message. */
  readonly playerInfo = new BasePlayerInfo()
  /** One of `ChannelType`. */
  channel = 0
  /** User id of the recipient of a private message; in public channels that of the sender. */
  toUserId = 0
  message = ''
  /** When the message was written, as text in server time. */
  time = ''
  /** A private message that the player has not seen yet. */
  unread = false
  /** The voice file is on this device. */
  isDownLoad = false

  /** Null for ordinary text. Players can type " voice" themselves, so the whole pattern has to match. */
  get voice(): VoiceMessage | null {
    const fields = VOICE_PATTERN.exec(this.message)
    return fields && { isUploaded: fields[1] !== '0', seconds: Number(fields[2]), file: fields[3]! }
  }

  setUnread(value: boolean) {
    if (this.unread === value) return
    this.unread = value
    facade.dispatcher.tell(EventNames.chat_read)
  }

  dispose() {
    this.playerInfo.dispose()
  }
}

/** Writes a voice message as the text that `ChatItemInfo.voice` reads. */
export function formatVoice({ isUploaded, seconds, file }: VoiceMessage) {
  return ` voice|${Number(isUploaded)}|${seconds}|${file}`
}
