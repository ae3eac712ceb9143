import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { LevelType } from '../../data/LevelType'
import { NameType } from '../../data/NameType'
import type { Reminder } from '../../data/ReminderType'

interface AdvanceTab {
  type: number
  /** The player's level at which the companion becomes available. */
  level: number
  /** The red dot of the tab in the upgrade window. */
  advance: Reminder
  /** The red dot of the tab in the soul window. */
  soul: Reminder
}

/** The seven companions in the order of their tabs. In the same order they belong to the days of the week. */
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

/** Describes a companion's tab. Another player only has tabs for the companions that his level allows. */
export function describeTab({ type, level }: AdvanceTab, isOtherPlayer: boolean) {
  return {
    title: NameType.getAdvanceName(type),
    icon: `icon/ui_waixingIcon${advanceTabs.findIndex(tab => tab.type === type) + 1}.png`,
    hasButton: !isOtherPlayer || gameData.lookInfo.playerInfo.level >= level,
    level: isOtherPlayer ? 1 : level,
  }
}
