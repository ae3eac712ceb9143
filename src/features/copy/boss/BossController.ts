import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { BossPersonPanel } from './BossPersonPanel'
import { BossWorldPanel } from './BossWorldPanel'
import { ShenJiangBossPanel1 } from './ShenJiangBossPanel1'
import { WorldBossAwardPanel } from './WorldBossAwardPanel'

/** The tabs of the boss window, and the panels that open above it. */
export class BossController extends TabController {
  protected override readonly tabs = {
    [PanelTabType.boss_world]: () => new BossWorldPanel(this),
    [PanelTabType.boss_person]: () => new BossPersonPanel(),
    [PanelTabType.boss_shenJiang]: () => new ShenJiangBossPanel1(),
  }

  showWorldBossAwardPanel(monsterId: number) {
    this.slots.show(WorldBossAwardPanel, monsterId)
  }
}
