import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, num64, record } from '../../net/wire'
import { MemberBoxes, OwnBoxes, TreasureState } from './FamilyTreasuresInfo'

/** Digs for the `OfferedBox` with this `position`. */
export const digRequest = message(ProtocolCodes.FAMILY_TREASURES_OPEN_TRE, { position: i8 })
/** Asks the club for help with one of the player's own boxes. */
export const askHelpRequest = message(ProtocolCodes.FAMILY_TREASURES_FOR_HELP, { id: i16 })
/** Claims one of the player's own boxes. */
export const claimBoxRequest = message(ProtocolCodes.FAMILY_TREASURES_GET_AWARD, { id: i16 })
/** Helps with the box of another member. */
export const helpRequest = message(ProtocolCodes.FAMILY_TREASURES_HELP_WABAO, { ownerId: num64, id: i16 })

export const treasuresReply = {
  code: ProtocolCodes.FAMILY_TREASURES_BASE_INFO,
  ...record(TreasureState),
}
export const ownBoxesReply = { code: ProtocolCodes.FAMILY_TREASURES_MY_TRE, ...record(OwnBoxes) }
export const memberBoxesReply = { code: ProtocolCodes.FAMILY_TREASURES_HELP_LIST, ...record(MemberBoxes) }
