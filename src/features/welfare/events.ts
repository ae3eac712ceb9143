declare module '../../data/EventData' {
  interface EventData {
    /** The cell of the board that was drawn, from 1 on, and what kind of thing lies there. */
    luckyTreasure_pickUpdate: readonly [cell: number, itemType: number]
    /** The row whose progress is new; nothing once all of them were told. */
    playerInfo_selfInfo_Update: number | undefined
  }
}

export {}
