import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32, list, mapped, struct, u8 } from '../../net/wire'

/** Any other number than 1 is no. */
const one = mapped<number, boolean>(i8, value => value === 1, Number)

/** The offers that have begun or are over. Those that it does not name stay as they are. */
export const activityIconsReply = message(ProtocolCodes.ACTIVITY_ICON_CONFIG, {
  icons: list(u8, struct({ type: u8, isShow: one, endTime: i32 })),
})

/** An event of today. Times are in seconds since the server's midnight. */
export const timingIconReply = message(ProtocolCodes.TIMING_ICON_UPDATE, {
  type: u8,
  timeType: i8,
  startTime: i32,
  endTime: i32,
})
