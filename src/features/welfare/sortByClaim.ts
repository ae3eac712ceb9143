import type { Claim } from '../../ui/common/showClaim'

const ORDER: Readonly<Record<Claim, number>> = { ready: 0, closed: 1, taken: 2 }

/** What can be taken stands first, and what was taken last. */
export function sortByClaim<Item>(items: readonly Item[], getClaim: (item: Item) => Claim) {
  return [...items].sort((one, other) => ORDER[getClaim(one)] - ORDER[getClaim(other)])
}
