import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { bool, i8, i16, i32, list, num64, record, struct, wireRecord } from '../../net/wire'

const gains = list(i8, struct({ templateId: i32, count: i32 }))

/** How a copy ended, and what it gave. What the first two fields say depends on the copy. */
export class CopyResult extends wireRecord({
  /** The mission from 1, in events the own place, in the war of gods the layer, in an expedition the contribution. */
  stage: i32,
  /** The copper, in an expedition the damage, in events the place of the camp or of the club. */
  value: num64,
  exp: i32,
  gains,
}) {}

export class WarOfKingsResult extends wireRecord({ isWon: bool, score: i16, gains }) {}

/** The client opens its window as soon as it hears it: it goes to who is outside. */
export const copyResultReply = message(ProtocolCodes.COPY_EXIT_PANEL, {
  copyId: i32,
  result: record(CopyResult),
})

/** Comes outside, too. */
export const kingsResultReply = message(ProtocolCodes.WAR_OF_KINGS_AWARD, {
  result: record(WarOfKingsResult),
})
