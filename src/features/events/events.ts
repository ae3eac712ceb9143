declare module '../../data/EventData' {
  interface EventData {
    /** The page to begin with. */
    warPlacePanel: number | undefined
    /** The kind of the envelopes, or 0. */
    war_cifu_state: number
    war_cifu_get: number
    /** The place of the reward that was drawn; 0 when the draw was refused. */
    war_tghj_boxTrans: number
  }
}

export {}
