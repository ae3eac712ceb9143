import type { QVNode } from '../widgets/QVNode'
import { lightButton } from './light'

/** What can be done about an award: not yet anything, take it, or nothing any more. */
export type Claim = 'closed' | 'ready' | 'taken'

export interface ClaimLook {
  button: string
  /** The mark of what was taken. With one the button goes; without one it stays, grey. */
  stamp?: string
  /** Captions. Where there is one for what is not due yet, the button works then, too, and leads there. */
  closed?: string
  ready?: string
  taken?: string
}

/** Shows the button of an award in its three states. */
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
