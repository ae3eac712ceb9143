import { i32, u8, wireRecord } from '../../net/wire'

/** What a player gets who was away for long and came back. */
export class ReturnGiftInfo extends wireRecord({
  // In seconds of the server's clock
  lastTimeOnLine: i32,
  backTime: i32,
  // 1 once the award was taken; the right one asks for a recharge on the same day
  isLeftGetAward: u8,
  isRightGetAward: u8,
}) {
  clearData() {
    this.lastTimeOnLine = 0
    this.backTime = 0
    this.isLeftGetAward = 0
    this.isRightGetAward = 0
  }
}
