import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32, list, mapped, struct, u8 } from '../../net/wire'

/** Sent as a number: 1 is true, any other is false. */
const oneAsTrue = mapped<number, boolean>(i8, value => value === 1, Number)

/** Offers that have started or ended. Offers that the message does not name keep their state. */
export const activityIconsReply = message(ProtocolCodes.ACTIVITY_ICON_CONFIG, {
  icons: list(u8, struct({ type: u8, isShow: oneAsTrue, endTime: i32 })),
})

/** An event of today. Times are in seconds since midnight on the server. */
export const timingIconReply = message(ProtocolCodes.TIMING_ICON_UPDATE, {
  type: u8,
  timeType: i8,
  startTime: i32,
  endTime: i32,
})
