import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, str, struct, tuple, u8 } from '../../net/wire'

// ---- the welfare window

/** Signs in for a day of this week, from 1 (Monday) to 7 (Sunday). A missed day costs diamonds. */
export const signInRequest = message(ProtocolCodes.WEEK_SIGN_GET_AWARD, { day: i8 })
/** The days of this week for which the player has signed in. */
export const signedDaysReply = message(ProtocolCodes.WEEK_SIGN_GET_AWARD, { days: list(i8, i8) })

export const giftCodeRequest = message(ProtocolCodes.ACTIVE_CODE, { code: str })
/** One of `GiftCodeResult`. */
export const giftCodeReply = message(ProtocolCodes.ACTIVE_CODE, { result: u8 })
export const GiftCodeResult = {
  success: 0,
  unknownCode: 1,
  codeUsedUp: 2,
  codeExpired: 3,
  alreadyClaimed: 4,
} as const

export const monthCardRequest = message(ProtocolCodes.MONTH_CARD_GET_AWARD, {})
/** The days left on the month card. The state is 1 while today's reward can be claimed. */
export const monthCardReply = message(ProtocolCodes.MONTH_CARD_INFO, { days: i16, state: i8 })

/** Recovers the missed rewards of the day before. The money is one of `RecoveryMoney`. */
export const recoverRequest = message(ProtocolCodes.RES_RECOVER_INFO, { money: i8 })
/**
 * The player's activity points of the day before, and the money with which he has recovered its missed rewards. Without
 * a recovery, `money` is 0.
 */
export const recoverReply = message(ProtocolCodes.RES_RECOVER_INFO, { activity: i16, money: i8 })

/** How often the player has bought each product that has a limit, or a bonus for the first purchase. */
export const purchaseCountsReply = message(ProtocolCodes.ZHUANSHU_GIFT_INFO, {
  products: list(i8, struct({ id: i32, count: i8 })),
})

/** Exchanges materials for a reward. `id` is the id of a row in the exchange table. */
export const exchangeRequest = message(ProtocolCodes.ZHONG_QIU_AWARD, { id: i32, count: i8 })

// ---- the holiday

export const holidaySignRequest = message(ProtocolCodes.HOLIDAY_SIGN_INFO, { templateId: i16, day: i8 })
/** All sign-in days that the player has reached. The gift of a day in state 1 can be claimed. */
export const holidaySignReply = message(ProtocolCodes.HOLIDAY_SIGN_INFO, {
  days: list(i8, struct({ day: i8, state: i8 })),
})

// ---- the lucky treasure

export const DrawKind = { once: 1, tenTimes: 2 } as const
/** The kind is one of `DrawKind`. */
export const drawRequest = message(ProtocolCodes.LUKCY_TREASURE_PICK, { kind: i8 })
/** The prizes of one draw, or of ten at once. `cell` is the place of the last prize on the board, counted from 1. */
export const drawReply = message(ProtocolCodes.LUKCY_TREASURE_PICK, {
  cell: i8,
  itemType: i8,
  items: list(i8, tuple(i32, i32)),
})
/** Claims a reward box of the lucky treasure. The boxes count from 1. */
export const claimBoxRequest = message(ProtocolCodes.LUKCY_TREASURE_GETAWARD, { index: i8 })
/** How often the player has drawn in this round of the lucky treasure, and which reward boxes he has claimed. */
export const drawProgressReply = message(ProtocolCodes.LUKCY_TREASURE_INFO, {
  count: i16,
  claimed: list(i8, i8),
})

// ---- gifts for resource packs, for new players and for returning players

export const PackGiftRequest = { askState: 1, claim: 2 } as const
/** The state is one of `PackGiftRequest`. */
export const packGiftRequest = message(ProtocolCodes.KUOZHAN_AWARD, { state: i8 })
/** The state is 0 until the player has claimed the gift for having all resource packs. */
export const packGiftReply = message(ProtocolCodes.KUOZHAN_AWARD, { state: i8 })

export const welcomeGiftRequest = message(ProtocolCodes.WELCOME_AWARD, {})
/** The state is 2 until the player has claimed the gift for new characters. */
export const welcomeGiftReply = message(ProtocolCodes.WELCOME_AWARD, { state: u8 })

export const ReturnGift = { plain: 1, double: 2 } as const
/** Claims a gift for returning players. `id` is one of `ReturnGift`. */
export const returnGiftRequest = message(ProtocolCodes.RETURNGIFT_INFO, { id: i8 })
