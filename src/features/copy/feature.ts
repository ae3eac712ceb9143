import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { BossController } from './boss/BossController'
import { OverCountDownView } from './end/OverCountDownView'
import { SettlementPanel } from './end/SettlementPanel'
import { CopyBaseFollowPanel } from './follow/CopyBaseFollowPanel'
import { CopyShouHuFollowPanel } from './follow/CopyShouHuFollowPanel'
import { CopyTongTianFollowPanel } from './follow/CopyTongTianFollowPanel'
import { CopyXiuXianFollowPanel } from './follow/CopyXiuXianFollowPanel'
import { CopyYaoTaFollowPanel } from './follow/CopyYaoTaFollowPanel'
import { FollowClubBossPanel } from './follow/FollowClubBossPanel'
import { WorldBossFollowPanel } from './follow/WorldBossFollowPanel'
import { CopyController } from './window/CopyController'

export const feature: Feature = {
  modules: {
    [ModuleIds.copy]: () => new TabModule(new CopyController()),
    [ModuleIds.boss]: () => new TabModule(new BossController()),
  },
  panels: {
    OverCountDownView,
    SettlementPanel,

    CopyBaseFollowPanel,
    CopyWaiGuanFollowPanel: CopyBaseFollowPanel,
    PersonBossFollowPanel: CopyBaseFollowPanel,
    CopyShouHuFollowPanel,
    CopyTongTianFollowPanel,
    CopyXiuXianFollowPanel,
    CopyYaoTaFollowPanel,
    FollowClubBossPanel,
    WorldBossFollowPanel,
  },
}
