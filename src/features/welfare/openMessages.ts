import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, num64, record, struct, times, tuple, u8 } from '../../net/wire'
import { OpenSelfInfo } from './OpenSelfInfo'

// ---- events of a server's first days

/** Claims a reward of a star race, or for payments on the server's first day. `id` is the reward's table row. */
export const openDaysRewardRequest = message(ProtocolCodes.OPENACTIVITY_GET_AWARD, { id: i32 })
/** Rewards that the player has claimed. Rewards that this message does not list keep their state. */
export const openDaysRewardsReply = message(ProtocolCodes.OPEN_SELFINFO_UPDATE, {
  records: list(i32, record(OpenSelfInfo)),
})

/** The price of a login gift that is claimed after its day, in diamonds. */
export const LATE_GIFT_PRICE = 20
/** Claims a login gift by the id of its table row. */
export const loginGiftRequest = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { id: i32 })
/** The days whose login gift is claimed. */
export const loginGiftReply = message(ProtocolCodes.LOGINGIFT_INFO_UPDATE, { days: list(u8, u8) })

/** Claims the reward of the appearance rush. */
export const rushRewardRequest = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16 })
/** The appearance rush that is running, and its `RushState`. Both are -1 while there is none. */
export const rushReply = message(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, { templateId: i16, state: i8 })
export const RushState = { claimable: 0, claimed: 1, unearned: 2 } as const

// ---- goals of a role's first week

export const GoalReward = { wholeDay: 1, oneGoal: 2 } as const
/**
 * Claims a reward for goals of a role's first week. `kind` is one of `GoalReward`, `value` the day or the goal type.
 */
export const goalRewardRequest = message(ProtocolCodes.FEIXIAN_GETAWARD, { kind: i8, value: u8 })
/** Progress by goal type, and the days and goal types whose reward was claimed since the last message. */
export const goalsReply = message(ProtocolCodes.FEIXIAN_INFO_UPDATE, {
  conditions: list(u8, struct({ type: u8, count: num64 })),
  days: list(u8, u8),
  types: list(u8, u8),
})

// ---- daily recharge gifts

/** Claims a daily recharge gift. `condition` is the payment that its tier requires, in tenths of a yuan. */
export const dailyRechargeRequest = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, { condition: i16 })
const RECHARGE_TIER_COUNT = 4
/**
 * `counts` says for each recharge tier which reward it brings next: 1 is the first. `claimed` contains the payments that
 * the tiers claimed today require.
 */
export const dailyRechargeReply = message(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, {
  weekDays: list(i8, struct({ day: i8, counts: times(RECHARGE_TIER_COUNT, i16) })),
  claimed: list(i8, i16),
})

// ---- gifts for staying online

export const onlineAwardRequest = message(ProtocolCodes.ONLINE_AWARD_GET, {})
/**
 * When the next gift can be claimed, in seconds of the server's clock, or -1 if all are claimed. Each of its items has
 * a template id, a count, a strengthening level and a quality.
 */
export const onlineAwardReply = message(ProtocolCodes.ONLINE_AWARD_INFO, {
  time: i32,
  items: list(u8, tuple(i32, i32, u8, u8)),
})
