import type { QVNode } from '../widgets/QVNode'
import { lightButton } from './light'

/** The state of a reward: not earned yet, ready to be claimed, or already claimed. */
export type Claim = 'closed' | 'ready' | 'taken'

export interface ClaimLook {
  /** Layout name of the button. */
  button: string
  /** Layout name of a mark that replaces the button after claiming. Without it the button stays, disabled. */
  stamp?: string
  // The button's captions. With a caption for `closed`, the button also works in that state. Then it should lead to the
  // place where the reward is earned.
  closed?: string
  ready?: string
  taken?: string
}

/** Shows the button of a reward in one of its three states. */
export function showClaim(
  owner: QVNode,
  claim: Claim,
  { button, stamp, closed, ready = '领 取', taken = '已领取' }: ClaimLook,
) {
  const isTaken = claim === 'taken'
  if (stamp) owner.reveal(isTaken, stamp)
  owner.reveal(!isTaken || !stamp, button)
  owner.enable(claim === 'ready' || (claim === 'closed' && closed !== undefined), button)
  owner.setTexts({ [button]: { closed: closed ?? ready, ready, taken }[claim] })
  lightButton(owner, button, claim === 'ready')
}
