import type { AwardPanel } from '../../ui/common/AwardPanel'

declare module '../../data/EventData' {
  interface EventData {
    /** Whether the exit button is shown. */
    mainmenu_exitBtn: boolean
    /** One of `FightMode`. */
    mainmenu_fightMode: number
    /** True folds the lower row of the menu away, false brings it back, `undefined` toggles it. */
    mainmenu_foldBtn: boolean | undefined
    /** In the city the same as `mainmenu_foldBtn`. In the field true shows the skills, false the menu's icons. */
    mainmenu_headClick: boolean | undefined
    /** One of `TimedEvent`. */
    mainmenu_timeIconUpdate: number
    /** One of `TimedEvent`. */
    mainmenu_timeIconRemove: number
    /** Seconds that are left in a copy. 0 hides the countdown. */
    mainmenu_exitTimeUpdate: number
    /** The reminder whose counter has changed, one of `ReminderType`. */
    common_popData: number
    /** The event that the activity window shows first, one of `TimedEvent`. */
    timing_active_jumpTo: number
    /** Index of the notification in `NOTIFICATION_KEYS`. */
    setting_tongzhiChange: number
    /** Length of the kill streak. */
    common_showLianzhanView: number
    /** The channel that is selected first, one of `ChannelType`. */
    common_showChatPanel: number | undefined
    /** Id of the description with the text of the dialogue. */
    guide_npcTalkView: string | number
    /** The round of the lucky treasure: 1 until Wednesday, 2 from Thursday on. */
    open_luckyTreasurePanel: number
    /** The new immortal rank. */
    open_xianWeiUpLevelPanel: number
    panel_open_awardPanel: ConstructorParameters<typeof AwardPanel>
    /** Number of the tab that is selected first, from 1. */
    panel_open_dailyFirst: number | undefined
    /** Id of the gift in the pay table. */
    welfare_ZhuanShuShowBuyView: number
  }
}
