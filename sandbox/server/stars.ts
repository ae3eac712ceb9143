import { keep } from './keep'
import type { Role } from './Role'

/** How many stars a role has of each advance type, over all its stages. */
export const starsOf = keep((_role: Role) => new Map<number, number>())

/** The stages whose shapes a role has chosen, each by a star of it. Without one, and with a skin, it is his own. */
export const shapesOf = keep((_role: Role) => new Map<number, number>())
