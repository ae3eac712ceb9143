import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, num64, record, struct, times, tuple, u8 } from '../../net/wire'
import { OpenSelfInfo } from './OpenSelfInfo'

/** A goal of a race, or of the first day's payments, by its row. */
export const openAwardRequest = message(ProtocolCodes.OPENACTIVITY_GET_AWARD, { id: i32 })
/** Rows that are not named stay as they are. */
export const openSelfReply = message(ProtocolCodes.OPEN_SELFINFO_UPDATE, {
  records: list(i32, record(OpenSelfInfo)),
})

/** In diamonds, for a day that has passed. */
export const LATE_GIFT_PRICE = 20
/** By the day's row. */
export const loginGiftRequest = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { id: i32 })
/** The days that are claimed. */
export const loginGiftReply = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { days: list(u8, u8) })

export const rushRequest = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16 })
/** 0 can be claimed, 1 is claimed, 2 is not reached. */
export const rushReply = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16, state: i8 })

/** 1 a day's page, 2 a goal by its type. */
export const goalRequest = message(ProtocolCodes.FEIXIAN_GETAWARD, { kind: i8, value: u8 })
/** Progress by goal type, and what was claimed since the last time. */
export const goalsReply = message(ProtocolCodes.FEIXIAN_INFO_UPDATE, {
  conditions: list(u8, struct({ type: u8, count: num64 })),
  days: list(u8, u8),
  types: list(u8, u8),
})

/** What the tier asks for. */
export const dailyRechargeRequest = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, { condition: i16 })
const TIERS = 4
/** Which award each tier gives next, by week day, and the tiers that are claimed today. */
export const dailyRechargeReply = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, {
  weekDays: list(i8, struct({ day: i8, counts: times(TIERS, i16) })),
  claimed: list(i8, i16),
})

export const onlineAwardRequest = message(ProtocolCodes.ONLINE_AWARD_GET, {})
/** When the next one is due, in seconds: -1 once all are taken. Its things: what, how many, how strong, quality. */
export const onlineAwardReply = message(ProtocolCodes.ONLINE_AWARD_INFO, {
  time: i32,
  items: list(u8, tuple(i32, i32, u8, u8)),
})
