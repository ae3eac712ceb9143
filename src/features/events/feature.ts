import type { Feature } from '../Feature'
import { QmzfFollowPanel } from './follow/QmzfFollowPanel'
import { ZhuoyaoFollowPanel } from './follow/ZhuoyaoFollowPanel'
import { matchPanels } from './match/MatchPanel'
import { WarMessageSender } from './WarMessageSender'

export const feature: Feature = {
  panels: {
    WarMessageSender,
    ...matchPanels,

    QmzfFollowPanel,
    ZhuoyaoFollowPanel,
  },
}
