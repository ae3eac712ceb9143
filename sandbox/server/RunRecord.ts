import type { Gift } from './Inventory'
import { keep } from './keep'
import type { Role } from './Role'
import type { Place } from './world/Place'

/** What an entry has taken from somebody. */
export interface Fee {
  /** Where it was counted. */
  readonly copyId: number
  /** It is one of those that he has a day. */
  readonly isCounted: boolean
  readonly diamonds: number
  readonly boundDiamonds: number
}

/** What a role does in one run of a copy or an event. It outlives his line, his figure on the map and the place. */
export class RunRecord {
  /** Where he is, or was when his line broke. */
  place: Place | null = null
  /** What the list goes by: points, damage, goods. */
  score = 0
  /** How often he lost his life. */
  falls = 0
  /** The immortal rank whose boxes he sees: the one with which he came last. */
  rank = 0
  /** The boxes that he has had, by their rows. */
  readonly boxes = new Set<number>()
  /** None once the entry was worth it, or was given back. */
  fee: Fee | null = null
  /** What he has got and not read of yet. */
  gains: Gift[] = []
  /** He has had all that it gives. */
  isOver = false

  constructor(
    /** In seconds: an event's run begins with its hour, that of a copy with the entry. */
    readonly since: number,
    /** The midnight before it. */
    readonly day: number,
  ) {}
}

const recordsOf = keep((_role: Role) => new Map<number, RunRecord>())

/** Of his present run of a copy, or of the last one. */
export function findRecord(role: Role, copyId: number) {
  return recordsOf(role).get(copyId)
}

/** Where he was when his line broke, as long as there is something to win. */
export function findLostPlace(role: Role, copyId: number) {
  const place = findRecord(role, copyId)?.place
  return place && !place.isOver && role.world.zones.places.has(place) ? place : undefined
}

/** The next run has a new one. */
export function beginRecord(role: Role, copyId: number, since = role.world.clock.seconds) {
  const record = new RunRecord(since, role.world.calendar.midnight())
  recordsOf(role).set(copyId, record)
  return record
}

/** A run belongs to the day on which it began. */
export function isOfToday({ world }: Role, { day }: RunRecord) {
  return day === world.calendar.midnight()
}
