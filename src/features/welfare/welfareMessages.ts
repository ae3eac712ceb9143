import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i16, i32, list, str, struct, tuple, u8 } from '../../net/wire'

// ---- the welfare window

/** 1 Monday to 7 Sunday; one that has passed is paid for. */
export const signRequest = message(ProtocolCodes.WEEK_SIGN_GET_AWARD, { day: i8 })
/** The days of this week that are signed. */
export const signReply = message(ProtocolCodes.WEEK_SIGN_GET_AWARD, { days: list(i8, i8) })

export const giftCodeRequest = message(ProtocolCodes.ACTIVE_CODE, { code: str })
/** One of `GiftCodeResult`. */
export const giftCodeReply = message(ProtocolCodes.ACTIVE_CODE, { result: u8 })
export const GiftCodeResult = { done: 0, unknown: 1, spent: 2, late: 3, taken: 4 } as const

export const monthCardRequest = message(ProtocolCodes.MONTH_CARD_GET_AWARD, {})
/** Days that are left, and 1 while today's award waits. */
export const monthCardReply = message(ProtocolCodes.MONTH_CARD_INFO, { days: i16, state: i8 })

/** With which money: 2 diamonds, 3 copper. */
export const recoverRequest = message(ProtocolCodes.RES_RECOVER_INFO, { money: i8 })
/** How active the player was on the day that he gets back, and with which money he did; 0 is not yet. */
export const recoverReply = message(ProtocolCodes.RES_RECOVER_INFO, { activity: i16, money: i8 })

/** How many of each product with a limit, or with a bonus for the first purchase, were paid. */
export const paidReply = message(ProtocolCodes.ZHUANSHU_GIFT_INFO, {
  products: list(i8, struct({ id: i32, count: i8 })),
})

/** What is given for what, by its row. */
export const exchangeRequest = message(ProtocolCodes.ZHONG_QIU_AWARD, { id: i32, count: i8 })

// ---- the holiday

export const holidaySignRequest = message(ProtocolCodes.HOLIDAY_SIGN_INFO, { templateId: i16, day: i8 })
/** Every day that was reached; 1 can be claimed. */
export const holidaySignReply = message(ProtocolCodes.HOLIDAY_SIGN_INFO, {
  days: list(i8, struct({ day: i8, state: i8 })),
})

// ---- the lucky treasure

/** 1 draws once, 2 ten times. */
export const drawRequest = message(ProtocolCodes.LUKCY_TREASURE_PICK, { kind: i8 })
/** The cell of the last draw, from 1 on, and what all of them brought. */
export const drawReply = message(ProtocolCodes.LUKCY_TREASURE_PICK, {
  cell: i8,
  itemType: i8,
  items: list(i8, tuple(i32, i32)),
})
/** From 1 on. */
export const drawAwardRequest = message(ProtocolCodes.LUKCY_TREASURE_GETAWARD, { index: i8 })
/** Draws of this round, and its awards that are claimed. */
export const drawsReply = message(ProtocolCodes.LUKCY_TREASURE_INFO, { count: i16, claimed: list(i8, i8) })

// ---- once, and for those who come back

/** 1 asks how things stand, 2 claims. */
export const packGiftRequest = message(ProtocolCodes.KUOZHAN_AWARD, { state: i8 })
/** 0 until the gift is taken. */
export const packGiftReply = message(ProtocolCodes.KUOZHAN_AWARD, { state: i8 })

export const welcomeRequest = message(ProtocolCodes.WELCOME_AWARD, {})
/** 2 until the gift is taken. */
export const welcomeReply = message(ProtocolCodes.WELCOME_AWARD, { state: u8 })

/** 1 the plain gift, 2 the double one. */
export const returnGiftRequest = message(ProtocolCodes.RETURNGIFT_INFO, { id: i8 })
