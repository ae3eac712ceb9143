import { gameData } from '../../../core/roots'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'

type EventState = 'levelTooLow' | 'notYetOpen' | 'open' | 'over'

/** Whether the player can join an event of today now, or why not. Its first and its last second are included. */
export function getEventState({ level, startTime, endTime }: TimingActivityTemplateInfo): EventState {
  const now = gameData.serverTime.getZeroPassTime()
  if (level > (gameData.selfPlayerInfo?.level ?? 0)) return 'levelTooLow'
  if (now < startTime) return 'notYetOpen'
  return now > endTime ? 'over' : 'open'
}
