import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { AdvancePanel } from './advance/AdvancePanel'
import { TuJianController } from './atlas/TuJianController'
import { RoleXianWeiTipView } from './rank/RoleXianWeiTipView'
import { WaiGuanSoulPanel } from './soul/WaiGuanSoulPanel'
import { WaiGuanController } from './WaiGuanController'
import { GodWeaponPanel } from './weapon/GodWeaponPanel'

export const feature: Feature = {
  modules: {
    [ModuleIds.waiGuan]: () => new TabModule(new WaiGuanController()),
    [ModuleIds.tuJian]: () => new TabModule(new TuJianController()),
  },
  panels: { AdvancePanel, GodWeaponPanel, RoleXianWeiTipView, WaiGuanSoulPanel },
}
