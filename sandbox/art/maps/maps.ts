import { mapPlans } from '../../content/maps/plans'
import type { Product } from '../../Product'
import { drawn } from '../drawn'

/** All maps, the largest first. A plan says in code what grows in the wild, so it goes by its name and counts as text. */
export const maps: readonly Product[] = [...mapPlans]
  .sort((a, b) => b.width * b.height - a.width * a.height)
  .map(plan => ({ ...drawn(`map ${plan.path}`, 'maps/makeMap', 'makeMap', plan.path), given: plan }))
