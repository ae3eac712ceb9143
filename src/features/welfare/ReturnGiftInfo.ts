import { i32, u8, wireRecord } from '../../net/wire'

/** The gifts for a player who returns after a long absence. */
export class ReturnGiftInfo extends wireRecord({
  // When the player was last online and when he returned, in seconds of the server's clock
  lastTimeOnLine: i32,
  backTime: i32,
  // 1 if the gift is claimed. The right one requires a payment on the same day.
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
