import { type Price, trade } from './goods'
import type { Gift } from './Inventory'
import type { ActivePlayer } from './Player'

export interface Claim {
  /** The reason why the player cannot have the reward. */
  refusal?: string | false | undefined
  price?: Price
  gifts: readonly Gift[]
  /** Marks the reward as taken. */
  take: () => unknown
  /** Sends the state of the offer. */
  tell: (player: ActivePlayer) => unknown
}

/** Gives the player a reward that he asks for, or tells him why not. The state of the offer follows in both cases. */
export function claim(player: ActivePlayer, { refusal, price = {}, gifts, take, tell }: Claim) {
  if (refusal) player.tip(refusal)
  else if (trade(player, price, gifts)) take()
  tell(player)
}
