/** The server announces an event some time before it opens, and sends it again when it opens. */
export const EventPhase = { announced: 0, open: 1 } as const

/** The state of one offer or event, as the server sends it. */
export class ActivityIconInfo {
  /** One of `TimedEvent`. */
  type = 0
  /** Used by events only, in seconds since midnight. */
  startTime = -1
  /**
   * When an offer ends, in seconds of the server's clock. When an announced event opens, or an open event ends, in
   * seconds since midnight.
   */
  endTime = 0
  /** Used by offers only: whether the offer runs. */
  isShow = false
  timeType: number = EventPhase.announced

  constructor(values: Partial<ActivityIconInfo>) {
    Object.assign(this, values)
  }
}
