import { copies } from '../content/copies'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import type { World } from './World'

/** A role's result in the last run of an event. */
export interface RunResult {
  readonly role: Role
  /** The best is 1. */
  readonly rank: number
  readonly score: number
  /** In the war of gods: from 2 (men) to 4 (heaven). Each layer has its own ranking. */
  readonly layer?: number
  /** The number of victories in a row, in the war of kings. */
  readonly streak?: number
}

const WAR_OF_GODS_TOP_LAYER = 4
const INVENTED_RESULT_COUNT = 18
const INVENTED_RESULTS_PER_LAYER = 6

const runsOf = perOwner((_world: World) => new Map<number, readonly RunResult[]>())

/** The results of the last run of this copy's event, the best first. */
export function lastRun(world: World, copyId: number) {
  return runsOf(world).get(copyId) ?? inventRun(world, copyId)
}

/**
 * Stores the results of a run. In the war of gods each layer ends separately, so the results of the other layers are
 * kept.
 */
export function saveRun(world: World, copyId: number, results: readonly RunResult[]) {
  const layer = results[0]?.layer
  const otherLayers = layer ? lastRun(world, copyId).filter(each => each.layer !== layer) : []
  runsOf(world).set(copyId, [...otherLayers, ...results].sort(compareResults))
}

/** Sorts by layer of the war of gods, the top one first, and then by rank. */
function compareResults(one: RunResult, other: RunResult) {
  return (other.layer ?? 0) - (one.layer ?? 0) || one.rank - other.rank
}

/** Makes up the results of a run in which only the strongest bots took part. */
export function inventRun({ bots }: World, copyId: number): readonly RunResult[] {
  const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
  const isWarOfGods = copyId === copies.WUSHEN_COPYID
  return roles.slice(0, INVENTED_RESULT_COUNT).map(isWarOfGods ? inventLayerResult : inventResult)
}

function inventResult(role: Role, index: number): RunResult {
  const streak = INVENTED_RESULT_COUNT - index
  return { role, rank: index + 1, score: 3 * streak, streak }
}

/** A made-up result in the war of gods. The strongest bots are in its top layer. */
function inventLayerResult(role: Role, index: number): RunResult {
  const indexInLayer = index % INVENTED_RESULTS_PER_LAYER
  return {
    role,
    layer: WAR_OF_GODS_TOP_LAYER - Math.floor(index / INVENTED_RESULTS_PER_LAYER),
    rank: indexInLayer + 1,
    score: INVENTED_RESULTS_PER_LAYER - indexInLayer,
  }
}
