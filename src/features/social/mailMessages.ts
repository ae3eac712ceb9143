import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { bool, i32, list, num64, optional, record, str, struct, u8, u16, wireRecord } from '../../net/wire'
import { ItemRecord } from '../player/PlayerRecords'

/** A mail as the server sends it. */
export class MailRecord extends wireRecord({
  fromServerId: u16,
  fromId: num64,
  fromNick: str,
  title: str,
  content: str,
  /** When the mail was sent, in seconds of the server's clock. */
  sendDate: i32,
  read: bool,
  /** Copper. */
  money2: i32,
  /** Diamonds. */
  money0: i32,
  /** Bound diamonds. */
  money1: i32,
  /** 0 until the player has claimed the attachments. */
  fetchState: u8,
  type: u8,
  /** How many hours after `sendDate` the mail expires. */
  validDate: i32,
  itemRecords: list(u8, record(ItemRecord)),
}) {}

export const readMailRequest = message(ProtocolCodes.MAIL_READ, { id: num64 })
export const claimMailsRequest = message(ProtocolCodes.MAIL_ATTACH, { ids: list(u16, num64) })
export const removeMailsRequest = message(ProtocolCodes.MAIL_REMOVE, { ids: list(u16, num64) })

/** New, changed and deleted mails. For a deleted one, `mail` is null. */
export const mailsReply = message(ProtocolCodes.MAIL_UPDATE, {
  mails: list(u16, struct({ id: num64, mail: optional(record(MailRecord)) })),
})
/** The `fetchState` of a mail is still 0 if its items did not fit into the bags. */
export const claimMailsReply = message(ProtocolCodes.MAIL_ATTACH, {
  mails: list(u16, struct({ id: num64, fetchState: u8 })),
})
export const removeMailsReply = message(ProtocolCodes.MAIL_REMOVE, {
  mails: list(u16, struct({ id: num64, isKept: bool })),
})
