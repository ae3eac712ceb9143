import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i16, i32 } from '../../net/wire'

// The requests to claim a box that the player's damage has unlocked, in the club trial and in the treasure hunt.
export const takeClubTrialAwardRequest = message(ProtocolCodes.CLUB_BOSS_SHILIAN_GETAWARD, { awardId: i16 })
export const takeTreasureHuntAwardRequest = message(ProtocolCodes.COPY_XUNBAO_GETAWARD, { awardId: i32 })
