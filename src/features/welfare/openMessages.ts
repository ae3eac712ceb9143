import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, num64, record, struct, times, tuple, u8 } from '../../net/wire'
import { OpenSelfInfo } from './OpenSelfInfo'

/** Claims the award for a goal of a race, or for payments on the first day, by the goal's id. */
export const openAwardRequest = message(ProtocolCodes.OPENACTIVITY_GET_AWARD, { id: i32 })
/** Activities that are not listed keep their progress. */
export const openSelfReply = message(ProtocolCodes.OPEN_SELFINFO_UPDATE, {
  records: list(i32, record(OpenSelfInfo)),
})

/** What a login gift costs after its day, in diamonds. */
export const LATE_GIFT_PRICE = 20
/** Claims a login gift by its id. */
export const loginGiftRequest = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { id: i32 })
/** The days whose login gift is claimed. */
export const loginGiftReply = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { days: list(u8, u8) })

export const rushRequest = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16 })
/** State 0: the award can be claimed, 1: it is claimed, 2: the goal is not reached. */
export const rushReply = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16, state: i8 })

/** Kind 1 claims the award for a whole day, kind 2 the award for a goal, by the goal's type. */
export const goalRequest = message(ProtocolCodes.FEIXIAN_GETAWARD, { kind: i8, value: u8 })
/** Progress by goal type, and the days and goals that were claimed since the last message. */
export const goalsReply = message(ProtocolCodes.FEIXIAN_INFO_UPDATE, {
  conditions: list(u8, struct({ type: u8, count: num64 })),
  days: list(u8, u8),
  types: list(u8, u8),
})

/** Claims the gift of a tier, by the amount that the tier requires. */
export const dailyRechargeRequest = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, { condition: i16 })
const TIERS = 4
/** By weekday, the number of the award that each tier gives next; and the tiers that are claimed today. */
export const dailyRechargeReply = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, {
  weekDays: list(i8, struct({ day: i8, counts: times(TIERS, i16) })),
  claimed: list(i8, i16),
})

export const onlineAwardRequest = message(ProtocolCodes.ONLINE_AWARD_GET, {})
/**
 * When the next award is due, in seconds of the server's clock, or -1 if all are claimed. Each of its items has a
 * template id, a count, a strengthening level and a quality.
 */
export const onlineAwardReply = message(ProtocolCodes.ONLINE_AWARD_INFO, {
  time: i32,
  items: list(u8, tuple(i32, i32, u8, u8)),
})
