import type { Feature } from '../Feature'
import { ZhuoyaoFollowPanel } from './follow/ZhuoyaoFollowPanel'
import { matchPanels } from './match/MatchPanel'
import { WarMessageSender } from './WarMessageSender'

export const feature: Feature = {
  panels: {
    WarMessageSender,
    ...matchPanels,

    ZhuoyaoFollowPanel,
  },
}
