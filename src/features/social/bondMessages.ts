import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { nameStr } from '../../net/nameStr'
import { bool, i8, i16, i32, list, num64, record, u8, wireRecord } from '../../net/wire'

// Messages about marriages and oaths (sworn brotherhood). A request and its reply have the same code. `isAA` means that
// the partners split the price.

/** The price for breaking a marriage or an oath, in copper. */
export const BREAK_PRICE = 5_000_000

// ---- marriage

export const marryRequest = message(ProtocolCodes.MARRY_REQUEST, { userId: num64, ringType: i8, isAA: bool })
/** The result of the player's own proposal. */
export const marryResultReply = message(ProtocolCodes.MARRY_REQUEST, { result: i8 })
/** Another player proposes marriage to the player. */
export const marryProposalReply = message(ProtocolCodes.MARRY_REPLEY, {
  userId: num64,
  ringType: i8,
  nick: nameStr,
  isAA: bool,
})
/** The player's answer to a proposal. `price` is what he was told to pay. */
export const marryAnswer = message(ProtocolCodes.MARRY_REPLEY, {
  isAccept: bool,
  ringType: i8,
  userId: num64,
  price: i16,
})
/** The player's spouse, and the grade and the level of his ring. */
export const marryInfoReply = message(ProtocolCodes.MARRY_INFOUPDATE, {
  marryId: num64,
  marryName: nameStr,
  marryType: i8,
  marryLevel: i16,
})
export const divorceReply = message(ProtocolCodes.MARRY_DIVORCE, { result: i8 })
/** Exchanges the ring for one of the grade `ringType`. */
export const raiseRingRequest = message(ProtocolCodes.MARRY_ADVANCED, { ringType: u8 })

// ---- oaths

/** Asks two friends for an oath. `tokenType` is the grade of the token. */
export const oathRequest = message(ProtocolCodes.OATH_REQUEST, {
  secondId: num64,
  thirdId: num64,
  tokenType: i8,
  isAA: bool,
})
/** The result of the player's own request for an oath. */
export const oathResultReply = message(ProtocolCodes.OATH_REQUEST, { result: i8 })

/** A player (`first`) asks two others for an oath: the player who receives this message, and `other`. */
export class OathProposal extends wireRecord({
  firstId: num64,
  firstName: nameStr,
  firstCareer: i8,
  otherId: num64,
  otherName: nameStr,
  otherCareer: i8,
  /** Grade of the token. */
  type: i8,
  /** The position in the oath that the receiver would take, 2 or 3. */
  pos: i8,
  /** 1 if all three split the price, otherwise 0. */
  isAA: i8,
}) {}

export const oathProposalReply: Message<OathProposal> = {
  code: ProtocolCodes.OATH_REPLAY,
  ...record(OathProposal),
}
export const oathAnswer = message(ProtocolCodes.OATH_REPLAY, {
  userId: num64,
  isAccept: bool,
  pos: i8,
  price: i32,
})
/** The player's position in his oath, and the grade and the level of his token. */
export const oathInfoReply = message(ProtocolCodes.OATH_INFO, { oathPos: i8, oathType: i8, oathLevel: i16 })
/** An oath was sworn. */
export const oathDoneReply = message(ProtocolCodes.OATH_TIPS, { result: i8 })
export const breakOathReply = message(ProtocolCodes.OATH_DEVOICE, { result: i8 })

/** What the player wants to raise: the grade of the token, or its level. */
export const TokenUpgrade = { raiseGrade: 1, strengthen: 2 } as const
/** `upgrade` is one of `TokenUpgrade`. */
export const tokenRequest = message(ProtocolCodes.OATH_ADVANCE, { upgrade: u8 })

export class BrotherRecord extends wireRecord({
  userId: num64,
  /** The position in the oath, 1 to 3. The player who has asked the others is the first. */
  pos: i8,
  career: i8,
  online: i8,
  nick: nameStr,
}) {}
export const brothersReply = message(ProtocolCodes.OATH_BROTHER_INFO, {
  brothers: list(i8, record(BrotherRecord)),
})
