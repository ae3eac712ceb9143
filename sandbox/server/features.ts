import { addAccounts } from './features/account'
import { addItems } from './features/items'
import { addOwnData } from './features/ownData'
import type { World } from './World'

/** Each registers what it answers. */
export const features: ((world: World) => void)[] = [addAccounts, addOwnData, addItems]
