import type { Gift } from './Inventory'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import type { CopyInstance } from './world/CopyInstance'

/** What a role paid to enter a copy. */
export interface Fee {
  /** The copy under whose id the entry was counted. All expeditions of a club are counted under the first one. */
  readonly copyId: number
  /** Whether the role has used up one of the day's entries. */
  readonly isCounted: boolean
  readonly diamonds: number
  readonly boundDiamonds: number
}

/** What a role achieves in one run of a copy or event. It outlives the connection, the `Hero` and the instance. */
export class RunRecord {
  /** The instance that the role is in, or was in when the connection broke. */
  instance: CopyInstance | null = null
  /** The value that the ranking sorts by: points, damage or goods. */
  score = 0
  deaths = 0
  /** The immortal rank that decides which reward boxes are shown. */
  immortalRank = 0
  /** The ids of the reward boxes that were opened. */
  readonly openedBoxes = new Set<number>()
  /** What the role has paid for this run. Null as soon as it has won something or was refunded. */
  fee: Fee | null = null
  /** Rewards that were received but not shown yet. */
  unreadGains: Gift[] = []
  /** Whether the role has received everything that this run can give. */
  isComplete = false

  constructor(
    /** In seconds. Events start at their hour, copies at the entry. */
    readonly startedAt: number,
    /** The midnight before the start, in seconds. */
    readonly midnight: number,
  ) {}
}

const recordsOf = perOwner((_role: Role) => new Map<number, RunRecord>())

/** The record of the present run, or else of the last one. */
export function findRecord(role: Role, copyId: number) {
  return recordsOf(role).get(copyId)
}

/** The instance to which a role can return after a lost connection. Undefined once its result is decided. */
export function findLostInstance(role: Role, copyId: number) {
  const instance = findRecord(role, copyId)?.instance
  return instance && !instance.isOver && role.world.zones.instances.has(instance) ? instance : undefined
}

/** Replaces the record of the previous run. */
export function beginRecord(role: Role, copyId: number, startedAt = role.world.clock.seconds) {
  const record = new RunRecord(startedAt, role.world.calendar.midnight())
  recordsOf(role).set(copyId, record)
  return record
}

/** A run counts for the day on which it began. */
export function isOfToday({ world }: Role, { midnight }: RunRecord) {
  return midnight === world.calendar.midnight()
}
