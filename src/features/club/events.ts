declare module '../../data/EventData' {
  interface EventData {
    /** The last place of the page that came. */
    club_list_update: number
    /** The place in the list of members. */
    club_memberList_update_Kick: number
    club_memberList_update_jobUpdate: number
    familyTreasuresPopUpdate: readonly [tab: number, isWaiting: boolean]
  }
}

export {}
