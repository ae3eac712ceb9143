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
  const otherLayers = layer ? lastRun(world, copyId).filter(each => each.layer !== layer) : []
  runsOf(world).set(copyId, [...otherLayers, ...results].sort(compareResults))
}

/** The top layer comes first, and in each layer the best place. */
function compareResults(one: RunResult, other: RunResult) {
  return (other.layer ?? 0) - (one.layer ?? 0) || one.place - other.place
}

/** Results made up from the strongest bots, until players have taken part in the event. */
function inventRun({ bots }: World, copyId: number): readonly RunResult[] {
  const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
  const isWarOfGods = copyId === copies.WUSHEN_COPYID
  return roles.slice(0, PLACES).map(isWarOfGods ? inventLayerResult : inventResult)
}

function inventResult(role: Role, index: number): RunResult {
  const streak = PLACES - index
  return { role, place: index + 1, score: 3 * streak, streak }
}

/** The strongest are in the top layer. */
function inventLayerResult(role: Role, index: number): RunResult {
  const indexInLayer = index % PLACES_PER_LAYER
  return {
    role,
    layer: TOP_LAYER - Math.floor(index / PLACES_PER_LAYER),
    place: indexInLayer + 1,
    score: PLACES_PER_LAYER - indexInLayer,
  }
}
