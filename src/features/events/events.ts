declare module '../../data/EventData' {
  interface EventData {
    /** Opens the battlefield window, with the number of its page. */
    warPlacePanel: number | undefined
    /** The kind of the current blessing, or 0. */
    war_cifu_state: number
    /** 1 if the player has opened an envelope, 0 if it was refused. */
    war_cifu_get: number
    /** The place of the reward that was drawn, or 0 if the draw was refused. */
    war_tghj_boxTrans: number
  }
}

export {}
