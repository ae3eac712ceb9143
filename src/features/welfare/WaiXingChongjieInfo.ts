/**
 * The appearance rush (外形冲阶) that is running: a reward for upgrading a certain companion in time. Both fields are -1
 * if there is none.
 */
export class WaiXingChongjieInfo {
  /** The id of the appearance rush's table row. */
  tempId = -1
  /** One of `RushState`. */
  state = -1

  clearData() {
    this.tempId = -1
    this.state = -1
  }
}
