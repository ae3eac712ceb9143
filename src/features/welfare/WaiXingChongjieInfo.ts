/**
 * The appearance rush (外形冲阶) that is running: an award for upgrading a certain companion in time. All fields are -1
 * if there is none.
 */
export class WaiXingChongjieInfo {
  tempId = -1
  /** 0: the award can be claimed, 1: it is claimed, 2: the goal is not reached. */
  state = -1

  clearData() {
    this.tempId = -1
    this.state = -1
  }
}
