declare module '../../data/EventData' {
  interface EventData {
    /** The cell of the board that was drawn, from 1 on, and the type of its prize. */
    luckyTreasure_pickUpdate: readonly [cell: number, itemType: number]
    /** The reward that was claimed, by the id of its table row; undefined after a whole list of them. */
    playerInfo_selfInfo_Update: number | undefined
  }
}

export {}
