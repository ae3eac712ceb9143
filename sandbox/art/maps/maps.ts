import { mapPlans } from '../../content/maps/plans'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'

/**
 * All maps, the largest first. A plan contains a function, which cannot be sent to a worker. So the worker gets the
 * plan's name, and the whole plan only decides whether the map is drawn again.
 */
export const maps: readonly Product[] = [...mapPlans]
  .sort((a, b) => b.width * b.height - a.width * a.height)
  .map(
    (plan): Product => ({
      ...workerProduct(`map ${plan.fileName}`, 'maps/makeMap', 'makeMap', plan.fileName),
      parameters: plan,
    }),
  )
