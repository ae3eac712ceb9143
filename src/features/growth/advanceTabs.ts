import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { LevelType } from '../../data/LevelType'
import { NameType } from '../../data/NameType'
import type { Reminder } from '../../data/ReminderType'

interface AdvanceTab {
  type: number
  /** From which a player has it. */
  level: number
  advance: Reminder
  soul: Reminder
}

/** The seven advance types in the order of their tabs, which is also that of the weekdays that belong to them. */
export const advanceTabs: readonly AdvanceTab[] = [
  {
    type: CommonStaticType.style_Horse,
    level: LevelType.riderLevel,
    advance: 'riderNum',
    soul: 'hunpoRiderNum',
  },
  { type: CommonStaticType.style_Pet, level: LevelType.petLevel, advance: 'petNum', soul: 'hunpoPetNum' },
  { type: CommonStaticType.style_Wind, level: LevelType.wingLevel, advance: 'wingNum', soul: 'hunpoWindNum' },
  { type: CommonStaticType.style_Foot, level: LevelType.footLevel, advance: 'footNum', soul: 'hunpoFootNum' },
  {
    type: CommonStaticType.style_FaBao,
    level: LevelType.fabaoLevel,
    advance: 'fabaoNum',
    soul: 'hunpoFaBaoNum',
  },
  {
    type: CommonStaticType.style_ZhengLing,
    level: LevelType.zhenlingLevel,
    advance: 'zhenlingNum',
    soul: 'hunpoZhenLingNum',
  },
  {
    type: CommonStaticType.style_ShenJian,
    level: LevelType.shenjianLevel,
    advance: 'shenjianNum',
    soul: 'hunpoShenJianNum',
  },
]

/** How the tab of a type looks. Of another player only what his level has opened is there. */
export function describeTab({ type, level }: AdvanceTab, isLook: boolean) {
  return {
    title: NameType.getAdvanceName(type),
    icon: `icon/ui_waixingIcon${advanceTabs.findIndex(tab => tab.type === type) + 1}.png`,
    hasButton: !isLook || gameData.lookInfo.playerInfo.level >= level,
    level: isLook ? 1 : level,
  }
}
