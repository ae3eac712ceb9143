import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { bool, i8, i16, i32, list, num64, record, struct, wireRecord } from '../../net/wire'

/** The items that the player has won. Some of them stand for copper or experience. */
const gains = list(i8, struct({ templateId: i32, count: i32 }))

/** The result of a copy, and its rewards. The meaning of `stage` and `value` depends on the copy. */
export class CopyResult extends wireRecord({
  /**
   * What it means depends on the copy:
   * - the war of gods: the layer
   * - other timed events: the player's place
   * - club expeditions: the contribution won
   * - all others: the number of the mission, from 1
   */
  stage: i32,
  /**
   * What it means depends on the copy:
   * - the war of gods: the player's place
   * - the wars of camps and of clubs: the place of the player's side
   * - club expeditions: the damage in hundredths of a percent
   * - all others: the copper won
   */
  value: num64,
  exp: i32,
  gains,
}) {}

export class WarOfKingsResult extends wireRecord({ isWon: bool, score: i16, gains }) {}

/** Sent after the player has left the copy, since the client opens the result window at once. */
export const copyResultReply = message(ProtocolCodes.COPY_EXIT_PANEL, {
  copyId: i32,
  result: record(CopyResult),
})

/** Sent after the player has left the war of kings. */
export const kingsResultReply = message(ProtocolCodes.WAR_OF_KINGS_AWARD, {
  result: record(WarOfKingsResult),
})
