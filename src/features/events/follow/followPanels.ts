import { QmzfFollowPanel } from './QmzfFollowPanel'
import { WarOfKingsFollowPanel } from './WarOfKingsFollowPanel'
import { WuShenBossFollowPanel } from './WuShenBossFollowPanel'
import { WuShenBossRankPanel } from './WuShenBossRankPanel'
import { WuShenFollowPanel } from './WuShenFollowPanel'
import { ZhuoyaoFollowPanel } from './ZhuoyaoFollowPanel'

/** What the events show in place of the task track, and what opens from there. */
export const followPanels = {
  QmzfFollowPanel,
  WarOfKingsFollowPanel,
  WuShenBossFollowPanel,
  WuShenBossRankPanel,
  WuShenFollowPanel,
  ZhuoyaoFollowPanel,
}
