import { mapPlans } from '../../content/maps/plans'
import { drawAll } from '../workers'

/** All maps, the largest first. */
export function makeMaps() {
  const plans = [...mapPlans].sort((a, b) => b.width * b.height - a.width * a.height)
  return drawAll(
    plans.map(({ path }) => ({ module: './maps/makeMap', operation: 'makeMap', arguments: [path] })),
  )
}
