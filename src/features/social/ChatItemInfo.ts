import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { BasePlayerInfo } from '../player/BasePlayerInfo'

/** " voice", then whether the file was uploaded, its seconds and its name. */
const VOICE_FORM = /^ voice\|([^|]*)\|(\d+)\|([^|]*)/

/** A message that is spoken. */
export interface VoiceMessage {
  /** Others can hear it. */
  readonly isUploaded: boolean
  readonly seconds: number
  readonly file: string
}

/** One line of the chat. */
export class ChatItemInfo {
  /** Who says it; without an id and a nick the line is the system's own. */
  readonly playerInfo = new BasePlayerInfo()
  channel = 0
  toUserId = 0
  message = ''
  /** When the line was made, as the server's clock shows it. */
  time = ''
  /** Not shown yet to the player to whom it was said. */
  unread = false
  /** The voice file is on this phone. */
  isDownLoad = false

  /** Players write what they like: only the full form is a voice message. */
  get voice(): VoiceMessage | null {
    const fields = VOICE_FORM.exec(this.message)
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
