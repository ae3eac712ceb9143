declare module '../../data/EventData' {
  interface EventData {
    /** A page of the club list was loaded. The number is the rank of the page's last row, even if that row is empty. */
    club_list_update: number
    /** The index that the removed member had in `clubInfo.members`. */
    club_memberList_update_Kick: number
    /** The index in `clubInfo.members` of the member whose job has changed. */
    club_memberList_update_jobUpdate: number
    /** Whether a tab of the treasure window, one of `TreasureTab`, has a red dot. */
    familyTreasuresPopUpdate: readonly [tab: number, hasRedDot: boolean]
  }
}

export {}
