declare module '../../data/EventData' {
  interface EventData {
    /** Rank of the last club on the page that was loaded. */
    club_list_update: number
    /** Index in the list of members. */
    club_memberList_update_Kick: number
    club_memberList_update_jobUpdate: number
    familyTreasuresPopUpdate: readonly [tab: number, isWaiting: boolean]
  }
}

export {}
