import type { QVNode } from '../widgets/QVNode'
import { lightButton } from './light'

export type ClaimState = 'unearned' | 'ready' | 'claimed'

/** The layout names of a reward's button and stamp, and the button's caption in each state. */
export interface ClaimLook {
  button: string
  /** A mark that replaces the button of a claimed reward. Without it the button stays, disabled. */
  stamp?: string
  /**
   * With a caption for this state the button can also be pressed before the reward is earned. It should then lead to
   * the place where the player can earn it.
   */
  unearned?: string
  ready?: string
  claimed?: string
}

/** Shows the button of a reward in one of its three states. */
export function showClaim(
  owner: QVNode,
  state: ClaimState,
  { button, stamp, unearned, ready = '领 取', claimed = '已领取' }: ClaimLook,
) {
  const isReady = state === 'ready'
  const isClaimed = state === 'claimed'
  const leadsToSource = state === 'unearned' && unearned !== undefined
  const captions = { unearned: unearned ?? ready, ready, claimed }
  if (stamp) owner.reveal(isClaimed, stamp)
  owner.reveal(!isClaimed || !stamp, button)
  owner.enable(isReady || leadsToSource, button)
  owner.setTexts({ [button]: captions[state] })
  lightButton(owner, button, isReady)
}
