import { mapPlans } from '../../content/maps/plans'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'

/**
 * All maps, the largest first. A worker gets only the name of a plan, because plans contain functions, which cannot be
 * sent to workers. The whole plan is in `parameters`, so that the map is drawn again when its plan changes.
 */
export const maps: readonly Product[] = [...mapPlans]
  .sort((a, b) => b.width * b.height - a.width * a.height)
  .map(
    (plan): Product => ({
      ...workerProduct(`map ${plan.fileName}`, 'maps/makeMap', 'makeMap', plan.fileName),
      parameters: plan,
    }),
  )
