import type { ClaimState } from '../../ui/common/showClaim'

const ORDER_BY_STATE: Readonly<Record<ClaimState, number>> = { ready: 0, unearned: 1, claimed: 2 }

/** Rewards that can be claimed come first, claimed ones last. */
export function sortByClaim<Item>(items: readonly Item[], getClaimState: (item: Item) => ClaimState) {
  return [...items].sort(
    (one, other) => ORDER_BY_STATE[getClaimState(one)] - ORDER_BY_STATE[getClaimState(other)],
  )
}
