declare module '../../data/EventData' {
  interface EventData {
    /** The last rank on the page that was loaded, even if the last page has fewer clubs. */
    club_list_update: number
    /** The index that the member had in `clubInfo.members`. */
    club_memberList_update_Kick: number
    /** The index of the member in `clubInfo.members`. */
    club_memberList_update_jobUpdate: number
    /** Whether a tab of the treasure window, one of `TreasureTab`, has a red dot. */
    familyTreasuresPopUpdate: readonly [tab: number, hasRedDot: boolean]
  }
}

export {}
