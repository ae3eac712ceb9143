import type { ItemInfo } from './ItemInfo'
import type { SkillItem } from './SkillItem'
import type { TitleInfo } from './TitleList'

declare module '../../data/EventData' {
  interface EventData {
    /** In milliseconds. */
    playerInfo_skillCD: number
    playerInfo_addSkill: SkillItem
    playerInfo_skillUpdate: SkillItem
    playerInfo_removeSkill: SkillItem
    playerInfo_updateTitle: number
    playerInfo_addTitle: TitleInfo
    playerInfo_removeTitle: TitleInfo
    common_itemInfoDelete: readonly [bagType: number, id: number]
    weapon_strengthResult: readonly [isDone: boolean, itemId: number]
    /** The slot of the material whose property a washing has drawn. */
    weapon_xilianResult: number
    weapon_showXiLianPanel: ItemInfo
    /** Those that were not known yet. */
    stat_shopList_update: readonly number[]
    stat_copyEnter_update: number
    stat_copyReset_update: number
    stat_copyMission_update: number
  }
}
