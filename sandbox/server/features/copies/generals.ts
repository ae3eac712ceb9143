import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { BOSS_RESPAWN_HOURS } from '../../../../src/features/copy/copyRules'
import { HOUR } from '../../Clock'
import type { World } from '../../World'
import { listBossesWithAward } from './awards'

/** Today's boss in one of the generals' copies, as its monster id. The bosses change every day. */
export function chooseGeneral({ calendar }: World, copyIndex: number) {
  const bosses = listBossesWithAward(AwardType.general)
  return bosses[(copyIndex + calendar.serverDay) % bosses.length]
}

/** When the generals respawn next, in seconds. */
export function nextRespawn({ calendar, clock }: World) {
  const midnight = calendar.midnight()
  const hoursTomorrow = BOSS_RESPAWN_HOURS.map(hour => hour + 24)
  const respawnTimes = [...BOSS_RESPAWN_HOURS, ...hoursTomorrow].map(hour => midnight + hour * HOUR)
  return respawnTimes.find(time => time > clock.seconds)!
}
