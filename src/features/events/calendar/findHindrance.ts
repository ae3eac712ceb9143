import { gameData } from '../../../core/roots'
import type { TimingActivityTemplateInfo } from '../../../data/templates/TimingActivityTemplateList'

/** Why the player can't join an event now: `kind` is null if he can. The start and end times are included. */
export function findHindrance({ level, startTime, endTime }: TimingActivityTemplateInfo) {
  const now = gameData.serverTime.getZeroPassTime()
  const isTooLow = level > (gameData.selfPlayerInfo?.level ?? 0)
  const kind = isTooLow ? 'level' : now < startTime ? 'early' : now > endTime ? 'late' : null
  return { kind, level } as const
}
