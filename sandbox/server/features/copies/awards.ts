import { TimedEvent } from '../../../../src/data/TimedEvent'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { copies } from '../../../content/copies'
import type { Gift } from '../../Inventory'
import type { Role } from '../../Role'
import { listOffers } from '../menu'

const doubled: readonly number[] = [copies.YAOTA_COPYID, copies.SHOUHU_COPYID]

/** What the page of the copy promised to him; a mission with one list pays everybody alike. */
export function awardsFor(role: Role, copyId: number, { awards }: CopyMissionTemplateInfo): Gift[] {
  const { career, xianwei } = role.self
  const isDoubled =
    doubled.includes(copyId) &&
    listOffers(role.world).some(({ type, isShow }) => type === TimedEvent.doubleCopies && isShow)
  return (awards[Math.max(1, xianwei) - 1] ?? awards[0] ?? [])
    .filter(([, , onlyFor]) => !onlyFor || onlyFor === career)
    .map(([id, count]) => [id!, count! * (isDoubled ? 2 : 1)])
}

/** Each kind once. */
export function sumUp(gains: readonly Gift[]): Gift[] {
  const sums = new Map<number, number>()
  for (const [id, count] of gains) sums.set(id!, (sums.get(id!) ?? 0) + count!)
  return [...sums]
}
