import { perOwner } from './perOwner'
import type { Role } from './Role'

/** The stars of each advance type (mount, pet, wings …), counted over all its stages. */
export const starsOf = perOwner((_role: Role) => new Map<number, number>())

/**
 * The look that the player has chosen for a companion: the number of a star in the stage that has this look. Without an
 * entry the companion has the look of its present stage, or wears a skin.
 */
export const chosenLooksOf = perOwner((_role: Role) => new Map<number, number>())
