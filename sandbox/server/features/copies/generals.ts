import type { World } from '../../World'
import { AwardType, listBosses } from './awards'

const HOUR = 3600
/** When the bosses of the world and the generals return. */
const RETURNS = [10, 14, 16, 22]

/** Each slot has its own, and another one the next day. */
export function chooseGeneral({ calendar }: World, slot: number) {
  const bosses = listBosses(AwardType.general)
  return bosses[(slot + calendar.openDay) % bosses.length]!
}

/** In seconds. */
export function nextReturn({ calendar, clock }: World) {
  const midnight = calendar.midnight()
  const next = RETURNS.find(hour => midnight + hour * HOUR > clock.seconds) ?? 24 + RETURNS[0]!
  return midnight + next * HOUR
}
