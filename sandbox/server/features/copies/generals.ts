import { RETURN_HOURS } from '../../../../src/features/copy/copyRules'
import type { World } from '../../World'
import { AwardType, listBosses } from './awards'

const HOUR = 3600

/** Each slot has its own, and another one the next day. */
export function chooseGeneral({ calendar }: World, slot: number) {
  const bosses = listBosses(AwardType.general)
  return bosses[(slot + calendar.openDay) % bosses.length]!
}

/** In seconds. */
export function nextReturn({ calendar, clock }: World) {
  const midnight = calendar.midnight()
  const next = RETURN_HOURS.find(hour => midnight + hour * HOUR > clock.seconds) ?? 24 + RETURN_HOURS[0]!
  return midnight + next * HOUR
}
