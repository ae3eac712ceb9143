import type { ClaimState } from '../../ui/common/showClaim'

const ORDER_BY_STATE: Readonly<Record<ClaimState, number>> = { ready: 0, unearned: 1, claimed: 2 }

/**
 * Sorts the rewards of a list: those that can be claimed come first, claimed ones last. After a claim no row moves while
 * the player can still claim another reward that he sees.
 */
export class ClaimOrder<Item> {
  private sorted: readonly Item[] = []
  /** The rewards that could be claimed when the list was last shown. */
  private claimable: readonly Item[] = []

  constructor(private readonly getClaimState: (item: Item) => ClaimState) {}

  /** Returns the items in the order in which they are to be shown. Each call must pass the same items. */
  sort(items: readonly Item[]) {
    const canClaim = (item: Item) => this.getClaimState(item) === 'ready'
    const getOrder = (item: Item) => ORDER_BY_STATE[this.getClaimState(item)]
    const staysInPlace = this.claimable.some(canClaim)
    if (!staysInPlace) this.sorted = [...items].sort((one, other) => getOrder(one) - getOrder(other))
    this.claimable = items.filter(canClaim)
    return this.sorted
  }
}
