import { perOwner } from './perOwner'
import type { Role } from './Role'

/** The stars of each advance type (mount, pet, wings …), counted over all its stages. */
export const starsOf = perOwner((_role: Role) => new Map<number, number>())

/**
 * The look that a player has chosen for each companion: that of an earlier stage, stored as the number of one of its
 * stars. Companions without an entry look like their present stage, or wear a skin.
 */
export const chosenLooksOf = perOwner((_role: Role) => new Map<number, number>())
