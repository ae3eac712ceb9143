import { type Price, trade } from './goods'
import type { Gift } from './Inventory'
import type { ActivePlayer } from './Player'

export interface Claim {
  /** The reason why the player cannot have the reward. */
  refusal?: string | false | undefined
  price?: Price
  gifts: readonly Gift[]
  /** Marks the reward as taken. */
  markClaimed: () => unknown
  /** Sends the state of the offer. */
  sendState: (player: ActivePlayer) => unknown
}

/** Gives the player a reward that he asks for, or tells him why not. The state of the offer follows in both cases. */
export function claim(player: ActivePlayer, { refusal, price = {}, gifts, markClaimed, sendState }: Claim) {
  if (refusal) player.tip(refusal)
  else if (trade(player, price, gifts)) markClaimed()
  sendState(player)
}
