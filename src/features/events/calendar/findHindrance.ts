import { gameData } from '../../../core/roots'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'

/** What keeps the player from an event at this second. Both ends of its hours belong to it. */
export function findHindrance({ level, startTime, endTime }: TimingActivityTemplateInfo) {
  const now = gameData.serverTime.getZeroPassTime()
  const isTooLow = level > (gameData.selfPlayerInfo?.level ?? 0)
  const kind = isTooLow ? 'level' : now < startTime ? 'early' : now > endTime ? 'late' : null
  return { kind, level } as const
}
