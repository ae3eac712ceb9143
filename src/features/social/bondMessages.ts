import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { nameText } from '../../net/nameText'
import { bool, i8, i16, i32, list, num64, record, u8, wireRecord } from '../../net/wire'

// A request and its reply use the same code. AA means that the partners split the price.

/** What a player pays to break a marriage or an oath, in copper. */
export const BREAK_PRICE = 5_000_000

// ---- marriage

export const marryRequest = message(ProtocolCodes.MARRY_REQUEST, { userId: num64, ringType: i8, isAA: bool })
/** The result of the player's own proposal. */
export const marryResultReply = message(ProtocolCodes.MARRY_REQUEST, { result: i8 })
/** Another player proposes to this player. */
export const proposalReply = message(ProtocolCodes.MARRY_REPLEY, {
  userId: num64,
  ringType: i8,
  nick: nameText,
  isAA: bool,
})
export const proposalAnswer = message(ProtocolCodes.MARRY_REPLEY, {
  isAccept: bool,
  ringType: i8,
  userId: num64,
  price: i16,
})
export const marryInfoReply = message(ProtocolCodes.MARRY_INFOUPDATE, {
  marryId: num64,
  marryName: nameText,
  marryType: i8,
  marryLevel: i16,
})
export const divorceReply = message(ProtocolCodes.MARRY_DIVORCE, { result: i8 })
/** Raises the ring to the grade `ringType`. */
export const raiseRingRequest = message(ProtocolCodes.MARRY_ADVANCED, { ringType: u8 })

// ---- sworn brotherhood

export const oathRequest = message(ProtocolCodes.OATH_REQUEST, {
  secondId: num64,
  thirdId: num64,
  tokenType: i8,
  isAA: bool,
})
export const oathResultReply = message(ProtocolCodes.OATH_REQUEST, { result: i8 })

/** Another player asks this player to become his sworn brother. */
export class OathProposal extends wireRecord({
  firstId: num64,
  firstName: nameText,
  firstCareer: i8,
  otherId: num64,
  otherName: nameText,
  otherCareer: i8,
  /** The token's grade. */
  type: i8,
  /** The position that this player would take, 2 or 3. */
  pos: i8,
  /** 1 if all three split the price. */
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
export const oathInfoReply = message(ProtocolCodes.OATH_INFO, { oathPos: i8, oathType: i8, oathLevel: i16 })
export const oathDoneReply = message(ProtocolCodes.OATH_TIPS, { result: i8 })
export const breakOathReply = message(ProtocolCodes.OATH_DEVOICE, { result: i8 })

export const TokenUpgrade = { raiseGrade: 1, strengthen: 2 } as const
/** `upgrade` is one of `TokenUpgrade`. */
export const tokenRequest = message(ProtocolCodes.OATH_ADVANCE, { upgrade: u8 })

export class BrotherRecord extends wireRecord({
  userId: num64,
  /** 1 to 3; the founder of the oath has 1. */
  pos: i8,
  career: i8,
  online: i8,
  nick: nameText,
}) {}
export const brothersReply = message(ProtocolCodes.OATH_BROTHER_INFO, {
  brothers: list(i8, record(BrotherRecord)),
})
