import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import { RankType } from '../rank/rankings'

interface AdvanceRace {
  advanceType: number
  rankType: number
  /** The player's level at which the companion becomes available. */
  level: number
}

/**
 * The star races of the companions, by the `showType` of their table rows. They have the same order as the tabs of the
 * upgrade window.
 */
export const advanceRaces: Readonly<Record<number, AdvanceRace>> = {
  3: { advanceType: CommonStaticType.style_Horse, rankType: RankType.rider, level: LevelType.riderLevel },
  4: { advanceType: CommonStaticType.style_Pet, rankType: RankType.pet, level: LevelType.petLevel },
  5: { advanceType: CommonStaticType.style_Wind, rankType: RankType.wing, level: LevelType.wingLevel },
  6: { advanceType: CommonStaticType.style_Foot, rankType: RankType.footPrint, level: LevelType.footLevel },
  7: { advanceType: CommonStaticType.style_FaBao, rankType: RankType.fabao, level: LevelType.fabaoLevel },
  8: {
    advanceType: CommonStaticType.style_ZhengLing,
    rankType: RankType.zhenLing,
    level: LevelType.zhenlingLevel,
  },
  9: {
    advanceType: CommonStaticType.style_ShenJian,
    rankType: RankType.shenJiang,
    level: LevelType.shenjianLevel,
  },
}

/** Opens the page where a companion is upgraded. If the player's level is too low, tells him so and returns false. */
export function openCompanionUpgrade(advanceType: number) {
  const races = Object.values(advanceRaces)
  const tab = races.findIndex(race => race.advanceType === advanceType) + 1
  const race = races[tab - 1]
  if (!race) return false
  const playerLevel = gameData.selfPlayerInfo?.level ?? 0
  if (playerLevel < race.level) {
    facade.tipsManager.quickTip.show(getText('StoneGrid.text1', race.level))
    return false
  }
  const { waiGuanTab, advance } = PanelTabType
  facade.layerManager.uiPanelContainer?.initTabs(waiGuanTab, advance, tab)
  return true
}
