import { gameData } from '../../../core/roots'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'

type EventState = 'levelTooLow' | 'notYetOpen' | 'open' | 'over'

/** Whether the player can join one of today's events now, or why not. The event's last second is included. */
export function getEventState({ level, startTime, endTime }: TimingActivityTemplateInfo): EventState {
  const now = gameData.serverTime.getZeroPassTime()
  if (level > (gameData.selfPlayerInfo?.level ?? 0)) return 'levelTooLow'
  if (now < startTime) return 'notYetOpen'
  return now > endTime ? 'over' : 'open'
}
