import { addAccounts } from './features/account'
import { addItems } from './features/items'
import { addOwnData } from './features/ownData'
import type { World } from './World'
import { addDrops } from './world/drops'
import { addFighting } from './world/fighting'
import { addGathering } from './world/gathering'
import { addTravel } from './world/travel'
import { addWalking } from './world/walking'

/** Each registers what it answers. */
export const features: ((world: World) => void)[] = [
  addAccounts,
  addOwnData,
  addItems,
  addTravel,
  addWalking,
  addFighting,
  addDrops,
  addGathering,
]
