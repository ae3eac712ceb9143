import { DaLuanDou2FollowPanel } from './DaLuanDou2FollowPanel'
import { DaLuanDouFollowPanel } from './DaLuanDouFollowPanel'
import { LieMoDuiHuanPanel } from './LieMoDuiHuanPanel'
import { LieMoFollowPanel } from './LieMoFollowPanel'
import { PaoShangFollowPanel } from './PaoShangFollowPanel'
import { QmzfFollowPanel } from './QmzfFollowPanel'
import { TGHJBoxPanel } from './TGHJBoxPanel'
import { TGHJFollowPanel } from './TGHJFollowPanel'
import { WarOfKingsFollowPanel } from './WarOfKingsFollowPanel'
import { WuShenBossFollowPanel } from './WuShenBossFollowPanel'
import { WuShenBossRankPanel } from './WuShenBossRankPanel'
import { WuShenFollowPanel } from './WuShenFollowPanel'
import { ZhuoyaoFollowPanel } from './ZhuoyaoFollowPanel'

/** The panels that events show in place of the task list, and the panels that open from there. */
export const followPanels = {
  DaLuanDou2FollowPanel,
  DaLuanDouFollowPanel,
  LieMoDuiHuanPanel,
  LieMoFollowPanel,
  PaoShangFollowPanel,
  QmzfFollowPanel,
  TGHJBoxPanel,
  TGHJFollowPanel,
  WarOfKingsFollowPanel,
  WuShenBossFollowPanel,
  WuShenBossRankPanel,
  WuShenFollowPanel,
  ZhuoyaoFollowPanel,
}
