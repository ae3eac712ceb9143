import type { Feature } from '../Feature'
import { followPanels } from './follow/followPanels'
import { matchPanels } from './match/MatchPanel'
import { WarMessageSender } from './WarMessageSender'

export const feature: Feature = {
  panels: {
    WarMessageSender,
    ...matchPanels,
    ...followPanels,
  },
}
