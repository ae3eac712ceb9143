import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import { RankType } from '../rank/rankings'

interface AdvanceRace {
  advanceType: number
  rankType: number
  /** From which the player has that advance type. */
  level: number
}

/** The races for the stars of an advance type, by the kind of their rows, in the order of the advance window. */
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

/** Leads to where the player advances that type. False when he is too young for it, which he is told. */
export function openAdvance(advanceType: number) {
  const races = Object.values(advanceRaces)
  const place = races.findIndex(race => race.advanceType === advanceType)
  const race = races[place]
  if (!race) return false
  if ((gameData.selfPlayerInfo?.level ?? 0) < race.level) {
    facade.tipsManager.quickTip.show(getText('StoneGrid.text1', race.level))
    return false
  }
  const { waiGuanTab, advance } = PanelTabType
  facade.layerManager.uiPanelContainer?.initTabs(waiGuanTab, advance, place + 1)
  return true
}
