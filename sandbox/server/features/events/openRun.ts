import { copies } from '../../../content/copies'
import type { Role } from '../../Role'
import { findRecord } from '../../RunRecord'
import type { World } from '../../World'

/** The present run of the event that takes place in this copy. Some events run twice a day. */
export function findOpenRun({ calendar }: World, copyId: number) {
  const eventIds = copies.listEvents(copyId)
  return eventIds.map(id => calendar.findOpenEvent(id)).find(Boolean)
}

export function isEventOpen(world: World, copyId: number) {
  return findOpenRun(world, copyId) !== undefined
}

/** The role's record in the run that is open now. */
export function findRecordOfOpenRun(role: Role, copyId: number) {
  const run = findOpenRun(role.world, copyId)
  const record = findRecord(role, copyId)
  return run && record?.startedAt === run.from ? record : undefined
}

/** Whether the role has received everything that the open run can give. */
export function hasPlayed(role: Role, copyId: number) {
  return findRecordOfOpenRun(role, copyId)?.isComplete === true
}
