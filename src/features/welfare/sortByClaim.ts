import type { Claim } from '../../ui/common/showClaim'

const ORDER: Readonly<Record<Claim, number>> = { ready: 0, closed: 1, taken: 2 }

/** Awards that can be claimed come first, claimed ones last. */
export function sortByClaim<Item>(items: readonly Item[], getClaim: (item: Item) => Claim) {
  return [...items].sort((one, other) => ORDER[getClaim(one)] - ORDER[getClaim(other)])
}
