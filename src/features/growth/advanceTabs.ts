import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { LevelType } from '../../data/LevelType'
import { NameType } from '../../data/NameType'
import type { Reminder } from '../../data/ReminderType'
import type { Page } from '../../ui/common/TabPages'
import type { QVNode } from '../../ui/widgets/QVNode'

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

/** A page for each type, by its place from 1 on. Of another player only what his level has opened is there. */
export function makeAdvancePages(
  isLook: boolean,
  kind: 'advance' | 'soul',
  make: (type: number) => QVNode | null,
): Page[] {
  return advanceTabs.map((tab, i) => ({
    tab: i + 1,
    title: NameType.getAdvanceName(tab.type),
    icon: `icon/ui_waixingIcon${i + 1}.png`,
    ...(isLook
      ? { hasButton: gameData.lookInfo.playerInfo.level >= tab.level }
      : { level: tab.level, reminders: [tab[kind]] }),
    make: () => make(tab.type),
  }))
}
