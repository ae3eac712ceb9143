import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { duelRules } from '../../events/eventRules'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

const CLAIMABLE = 1
/** Levels of the daily activity raise six properties in turn. The red dot is lit once the points pay for six levels. */
const LEVELS_FOR_RED_DOT = 6

/** Duels (斗神坛): whether an award can be claimed, or all used attempts are restored. */
export const checkDoushen: ReminderCheck = () => {
  if (!hasLevel(LevelType.warLevel)) return undefined
  const { doushenAwardState, doushenCount } = gameData.rankInfo
  return { doushentanNum: doushenAwardState === CLAIMABLE || doushenCount >= duelRules.attempts }
}

/** Daily activity (历练): whether a box of today can be claimed, or the collected points pay for new levels. */
export const checkLilian: ReminderCheck = () => {
  if (!hasLevel(LevelType.lilianLevel)) return undefined
  const { activityInfo, allTemplates } = gameData
  const { activity, awardList, totalActivity, lilianLevel } = activityInfo
  const boxes = allTemplates.rankAwardTemplateList.getTypeList(RankAwardType.dailyActivities) ?? []
  const isBoxLeft = boxes.some(({ minLevel }) => minLevel <= activity && !awardList.has(minLevel))
  const next = allTemplates.lilianTemplateList.getInfoByLevel(lilianLevel)
  const canRise = next !== undefined && totalActivity >= LEVELS_FOR_RED_DOT * next.needLilian
  return { lilianNum: isBoxLeft || canRise }
}
