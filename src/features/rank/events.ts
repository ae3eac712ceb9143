declare module '../../data/EventData' {
  interface EventData {
    /** The ranking that is there, one of `RankType`. */
    common_rankInfoUpdate: number
  }
}

export {}
