import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { QVNode } from '../widgets/QVNode'
import type { AwardEntry } from './AwardItemView'
import type { AwardState } from './AwardPanel'

export interface AwardOffer {
  title: string
  awards: readonly AwardEntry[]
  /** A text that replaces the button, for rewards that are delivered in another way. */
  tips?: string
  canClaim?: AwardState
  claim?: () => unknown
}

/** Opens a panel that lists rewards, with a button to claim them. */
export function showAwards(owner: QVNode, { title, awards, tips, canClaim = false, claim }: AwardOffer) {
  const claimIfOpen = () => {
    if (!owner.isDisposed) claim?.()
  }
  facade.dispatcher.tell(EventNames.panel_open_awardPanel, [
    title,
    awards,
    tips,
    canClaim,
    claimIfOpen,
    owner,
  ])
}
