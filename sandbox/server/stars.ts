import { keep } from './keep'
import type { Role } from './Role'

/** How many stars a role has of each advance type, over all its stages. */
export const starsOf = keep((_role: Role) => new Map<number, number>())
