import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { duelRules } from '../../events/eventRules'
import type { Check } from './Check'
import { hasLevel } from './Check'

const CLAIMABLE = 1
const BOX_AWARDS = 20
/** Nobody is reminded of the lilian for less levels at once. */
const LILIAN_LEVELS = 6

/** The altar of the gods of duels. */
export const checkDoushen: Check = () => {
  if (!hasLevel(LevelType.warLevel)) return undefined
  const { doushenAwardState, doushenCount } = gameData.rankInfo
  return { doushentanNum: doushenAwardState === CLAIMABLE || doushenCount >= duelRules.attempts }
}

/** The boxes for today's activity, and the levels that its points buy. */
export const checkLilian: Check = () => {
  if (!hasLevel(LevelType.lilianLevel)) return undefined
  const { activityInfo, allTemplates } = gameData
  const { activity, awardList, totalActivity, lilianLevel } = activityInfo
  const boxes = allTemplates.rankAwardTemplateList.getTypeList(BOX_AWARDS) ?? []
  const isBoxLeft = boxes.some(({ minLevel }) => minLevel <= activity && !awardList.has(minLevel))
  const next = allTemplates.lilianTemplateList.getInfoByLevel(lilianLevel)
  const canRise = next !== undefined && totalActivity >= LILIAN_LEVELS * next.needLilian
  return { lilianNum: isBoxLeft || canRise }
}
