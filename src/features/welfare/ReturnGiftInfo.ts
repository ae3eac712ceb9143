import { i32, u8, wireRecord } from '../../net/wire'

/** The gifts for a player who returns after a long absence. */
export class ReturnGiftInfo extends wireRecord({
  /** When the player was last online, in seconds of the server's clock. */
  lastTimeOnLine: i32,
  /** When the player returned, in seconds of the server's clock. */
  backTime: i32,
  /** 1 if the plain gift is claimed, on the left side of the panel. */
  isLeftGetAward: u8,
  /**
   * 1 if the double gift is claimed, on the right side of the panel. It requires a payment on the day of the return.
   */
  isRightGetAward: u8,
}) {
  clearData() {
    this.lastTimeOnLine = 0
    this.backTime = 0
    this.isLeftGetAward = 0
    this.isRightGetAward = 0
  }
}
