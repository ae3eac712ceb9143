import { addAccounts } from './features/account'
import type { World } from './World'

/** Each registers what it answers. */
export const features: ((world: World) => void)[] = [addAccounts]
