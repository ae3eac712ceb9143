import type { ItemInfo } from './ItemInfo'
import type { SkillItem } from './SkillItem'
import type { TitleInfo } from './TitleList'

declare module '../../data/EventData' {
  interface EventData {
    /** The cooldown that is left, in milliseconds. */
    playerInfo_skillCD: number
    playerInfo_addSkill: SkillItem
    playerInfo_skillUpdate: SkillItem
    playerInfo_removeSkill: SkillItem
    playerInfo_updateTitle: number
    playerInfo_addTitle: TitleInfo
    playerInfo_removeTitle: TitleInfo
    common_itemInfoDelete: readonly [bagType: number, id: number]
    weapon_strengthResult: readonly [isDone: boolean, itemId: number]
    /** The result of a re-roll (洗炼): the slot of the used-up piece from which the new property comes. */
    weapon_xilianResult: number
    weapon_showXiLianPanel: ItemInfo
    /** The ids of limited shop items that are new in the list. */
    stat_shopList_update: readonly number[]
    // The id of the copy whose counters changed
    stat_copyEnter_update: number
    stat_copyReset_update: number
    stat_copyMission_update: number
  }
}
