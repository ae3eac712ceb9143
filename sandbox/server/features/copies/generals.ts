import { BOSS_RESPAWN_HOURS } from '../../../../src/features/copy/copyRules'
import type { World } from '../../World'
import { AwardType, listBosses } from './awards'

const HOUR = 3600

/** Each slot has a general of its own, and another one the next day. */
export function chooseGeneral({ calendar }: World, slot: number) {
  const bosses = listBosses(AwardType.general)
  return bosses[(slot + calendar.serverDay) % bosses.length]!
}

/** When the generals respawn next, in seconds. */
export function nextRespawn({ calendar, clock }: World) {
  const midnight = calendar.midnight()
  const next =
    BOSS_RESPAWN_HOURS.find(hour => midnight + hour * HOUR > clock.seconds) ?? 24 + BOSS_RESPAWN_HOURS[0]!
  return midnight + next * HOUR
}
