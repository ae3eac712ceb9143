/** The running rush for appearance stages; all -1 while nothing is known of one. */
export class WaiXingChongjieInfo {
  tempId = -1
  /** 0: an award can be claimed, 1: it is claimed. */
  state = -1

  clearData() {
    this.tempId = -1
    this.state = -1
  }
}
