declare module '../../data/EventData' {
  interface EventData {
    /** The ranking that has arrived, one of `RankType`. */
    common_rankInfoUpdate: number
  }
}

export {}
