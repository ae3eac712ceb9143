import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { QVNode } from '../widgets/QVNode'
import type { AwardEntry } from './AwardItemView'
import type { AwardState } from './AwardPanel'

export interface AwardOffer {
  title: string
  awards: readonly AwardEntry[]
  /** How they come, where no button takes them. */
  tips?: string
  canClaim?: AwardState
  claim?: () => unknown
}

/** Opens the list of what can be won, with its button. */
export function showAwards(owner: QVNode, { title, awards, tips, canClaim = false, claim }: AwardOffer) {
  const callBack = () => {
    if (!owner.isDisposed) claim?.()
  }
  facade.dispatcher.tell(EventNames.panel_open_awardPanel, [title, awards, tips, canClaim, callBack, owner])
}
