import { type Price, sumUp, trade } from './goods'
import type { Gift } from './Inventory'
import { sendMail } from './mails'
import type { ActivePlayer } from './Player'
import type { Role } from './Role'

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

export interface UnclaimedRewards {
  /** The feature that offers them. */
  title: string
  /** What they are, for the text of the mail. */
  rewards: string
  gifts: readonly Gift[]
}

/**
 * Mails a role the rewards of yesterday that it can no longer claim. A role that was offline all day could not claim
 * them, and gets none. Returns whether it got a mail.
 */
export function mailUnclaimed(role: Role, { title, rewards, gifts }: UnclaimedRewards) {
  if (gifts.length === 0 || !role.wasOnlineYesterday()) return false
  sendMail(role, { title, text: `昨日的${rewards}尚未领取，随信附上。`, gifts: sumUp(gifts) })
  return true
}
