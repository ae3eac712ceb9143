declare module '../../data/EventData' {
  interface EventData {
    /** Opens the battlefield window, with the number of its page. */
    warPlacePanel: number | undefined
    /** The kind of the current blessing, or 0. */
    war_cifu_state: number
    /** Whether the player has got an envelope of the blessing: 1, or 0 if not. */
    war_cifu_get: number
    /** The place of the reward that was drawn, or 0 if the draw was refused. */
    war_tghj_boxTrans: number
  }
}

export {}
