import { copies } from '../content/copies'
import { keep } from './keep'
import type { Role } from './Role'
import type { World } from './World'

/** Somebody's place in the last run of an event. */
export interface RunPlace {
  readonly role: Role
  readonly place: number
  readonly score: number
  /** Of the war of gods: from 2, men, to 4, heaven. Each layer has places of its own. */
  readonly layer?: number
  /** Victories in a row, in the war of kings. */
  readonly streak?: number
}

const TOP_LAYER = 4
const PLACES = 18
const PLACES_A_LAYER = 6

const runsOf = keep((_world: World) => new Map<number, readonly RunPlace[]>())

/** Who was best the last time that the event of this copy was held, the best first. */
export function lastRun(world: World, copyId: number) {
  return runsOf(world).get(copyId) ?? imagineRun(world, copyId)
}

/** The layers of one event end one after the other. */
export function noteRun(world: World, copyId: number, places: readonly RunPlace[]) {
  const layer = places[0]?.layer
  const others = layer ? lastRun(world, copyId).filter(each => each.layer !== layer) : []
  runsOf(world).set(
    copyId,
    [...others, ...places].sort(
      (one, other) => (other.layer ?? 0) - (one.layer ?? 0) || one.place - other.place,
    ),
  )
}

/** Before the first one that players took part in, wayfarers had it to themselves. */
function imagineRun({ wayfarers }: World, copyId: number): readonly RunPlace[] {
  const roles = wayfarers.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
  return roles.slice(0, PLACES).map((role, i) => {
    if (copyId !== copies.WUSHEN_COPYID)
      return { role, place: i + 1, score: 3 * (PLACES - i), streak: PLACES - i }
    const below = i % PLACES_A_LAYER
    const layer = TOP_LAYER - Math.floor(i / PLACES_A_LAYER)
    return { role, layer, place: below + 1, score: PLACES_A_LAYER - below }
  })
}
