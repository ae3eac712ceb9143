/** An event is told before it opens, and again when it does. */
export const TimeType = { announced: 0, open: 1 } as const

/** What the server says of one offer or event, by the id of its timed activity. */
export class ActivityIconInfo {
  type = 0
  /** Of an event, in seconds since midnight. */
  startTime = -1
  /**
   * Of an offer, the moment of its end in seconds. Of an event, seconds since midnight: when it opens, and once it is open
   * when it closes.
   */
  endTime = 0
  /** The offer is on. */
  isShow = false
  timeType: number = TimeType.announced

  constructor(values: Partial<ActivityIconInfo>) {
    Object.assign(this, values)
  }
}
