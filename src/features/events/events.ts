declare module '../../data/EventData' {
  interface EventData {
    /** The number of the page to open. */
    warPlacePanel: number | undefined
    /** The kind of the current blessing, or 0. */
    war_cifu_state: number
    war_cifu_get: number
    /** The place of the reward that was drawn, or 0 if the draw was refused. */
    war_tghj_boxTrans: number
  }
}

export {}
