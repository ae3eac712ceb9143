declare module '../../data/EventData' {
  interface EventData {
    /** Whether the exit button shows. */
    mainmenu_exitBtn: boolean
    mainmenu_fightMode: number
    /** Kills in a row. */
    common_showLianzhanView: number
    /** The new rank. */
    open_xianWeiUpLevelPanel: number
  }
}

export {}
