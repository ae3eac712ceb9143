declare module '../../data/EventData' {
  interface EventData {
    /** The page to begin with. */
    warPlacePanel: number | undefined
  }
}

export {}
