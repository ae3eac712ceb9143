import { type Price, trade } from './goods'
import type { Gift } from './Inventory'
import type { Playing } from './Player'

export interface Claim {
  /** Why he cannot have it. */
  refusal?: string | false | undefined
  price?: Price
  gifts: readonly Gift[]
  /** It is his now. */
  take: () => unknown
  /** How the offer stands. */
  tell: (player: Playing) => unknown
}

/** Answered with what it gives, then with the offer's state; a refused one with a word and the same state. */
export function claim(player: Playing, { refusal, price = {}, gifts, take, tell }: Claim) {
  if (refusal) player.tip(refusal)
  else if (trade(player, price, gifts)) take()
  tell(player)
}
