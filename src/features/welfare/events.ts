declare module '../../data/EventData' {
  interface EventData {
    /** The cell of the board that was drawn, from 1 on, and the type of its prize. */
    luckyTreasure_pickUpdate: readonly [cell: number, itemType: number]
    /** The id of the table row whose reward was claimed; undefined after the server has sent a list of rewards. */
    playerInfo_selfInfo_Update: number | undefined
  }
}

export {}
