import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { BossController } from './boss/BossController'
import { OverCountDownView } from './end/OverCountDownView'
import { SettlementPanel } from './end/SettlementPanel'
import { ClubBossCopyFollowPanel } from './follow/ClubBossCopyFollowPanel'
import { CopyBaseFollowPanel } from './follow/CopyBaseFollowPanel'
import { CopyShouHuFollowPanel } from './follow/CopyShouHuFollowPanel'
import { CopyTongTianFollowPanel } from './follow/CopyTongTianFollowPanel'
import { CopyXiuXianFollowPanel } from './follow/CopyXiuXianFollowPanel'
import { CopyYaoTaFollowPanel } from './follow/CopyYaoTaFollowPanel'
import { FollowClubBossPanel } from './follow/FollowClubBossPanel'
import { WorldBossFollowPanel } from './follow/WorldBossFollowPanel'
import { XunBaoCopyFollowPanel } from './follow/XunBaoCopyFollowPanel'
import { CopyNewlyComplatePanel } from './newly/CopyNewlyComplatePanel'
import { CopyNewlyFollowPanel } from './newly/CopyNewlyFollowPanel'
import { CopyController } from './window/CopyController'

const panels = {
  CopyNewlyComplatePanel,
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
  ClubBossCopyFollowPanel,
  XunBaoCopyFollowPanel,
  CopyNewlyFollowPanel,
}
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: {
    [ModuleIds.copy]: () => new TabModule(new CopyController()),
    [ModuleIds.boss]: () => new TabModule(new BossController()),
  },
  panels,
}
