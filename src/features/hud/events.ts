import type { AwardPanel } from '../../ui/common/AwardPanel'

declare module '../../data/EventData' {
  interface EventData {
    /** Whether the exit button shows. */
    mainmenu_exitBtn: boolean
    /** One of `FightMode`. */
    mainmenu_fightMode: number
    /** Folds or unfolds; without a word the other of the two. */
    mainmenu_foldBtn: boolean | undefined
    /** As with folding: whether skills take the menu's place. */
    mainmenu_headClick: boolean | undefined
    /** Events, by their timed activity. */
    mainmenu_timeIconUpdate: number
    mainmenu_timeIconRemove: number
    /** Seconds that are left in a copy; 0 counts none. */
    mainmenu_exitTimeUpdate: number
    /** A counter of what waits for the player has changed, by its number in `ReminderType`. */
    common_popData: number
    /** The event, by its timed activity, at which its window begins. */
    timing_active_jumpTo: number
    /** The notice, by its place among them. */
    setting_tongzhiChange: number
    /** Kills in a row. */
    common_showLianzhanView: number
    /** The channel to begin with. */
    common_showChatPanel: number | undefined
    /** What the story says, by its description. */
    guide_npcTalkView: string | number
    /** 1 until Wednesday, 2 from Thursday on. */
    open_luckyTreasurePanel: number
    /** The new rank. */
    open_xianWeiUpLevelPanel: number
    panel_open_awardPanel: ConstructorParameters<typeof AwardPanel>
    /** The tab to begin with, from 1. */
    panel_open_dailyFirst: number | undefined
    /** The gift, by its pay row. */
    welfare_ZhuanShuShowBuyView: number
  }
}
