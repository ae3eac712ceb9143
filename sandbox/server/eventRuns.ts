import { copies } from '../content/copies'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import type { World } from './World'

/** A role's result in the last run of an event. */
export interface RunResult {
  readonly role: Role
  readonly place: number
  readonly score: number
  /** In the war of gods: from 2 (men) to 4 (heaven). Each layer has its own ranking. */
  readonly layer?: number
  /** The number of victories in a row, in the war of kings. */
  readonly streak?: number
}

const TOP_LAYER = 4
const PLACES = 18
const PLACES_PER_LAYER = 6

const runsOf = perOwner((_world: World) => new Map<number, readonly RunResult[]>())

/** The results of the last run of this copy's event, the best first. */
export function lastRun(world: World, copyId: number) {
  return runsOf(world).get(copyId) ?? inventRun(world, copyId)
}

/** The layers of an event end one after the other, so the results of the other layers are kept. */
export function saveRun(world: World, copyId: number, results: readonly RunResult[]) {
  const layer = results[0]?.layer
  const others = layer ? lastRun(world, copyId).filter(each => each.layer !== layer) : []
  runsOf(world).set(
    copyId,
    [...others, ...results].sort(
      (one, other) => (other.layer ?? 0) - (one.layer ?? 0) || one.place - other.place,
    ),
  )
}

/** Results made up from the bots, until players have taken part in the event. */
function inventRun({ bots }: World, copyId: number): readonly RunResult[] {
  const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
  return roles.slice(0, PLACES).map((role, i) => {
    if (copyId !== copies.WUSHEN_COPYID)
      return { role, place: i + 1, score: 3 * (PLACES - i), streak: PLACES - i }
    const indexInLayer = i % PLACES_PER_LAYER
    const layer = TOP_LAYER - Math.floor(i / PLACES_PER_LAYER)
    return { role, layer, place: indexInLayer + 1, score: PLACES_PER_LAYER - indexInLayer }
  })
}
