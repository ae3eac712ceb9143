import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { AdvancePanel } from './advance/AdvancePanel'
import { TuJianController } from './atlas/TuJianController'
import { RoleXianWeiTipView } from './rank/RoleXianWeiTipView'
import { WaiGuanSoulPanel } from './soul/WaiGuanSoulPanel'
import { WaiGuanController } from './WaiGuanController'
import { GodWeaponPanel } from './weapon/GodWeaponPanel'

const panels = { AdvancePanel, GodWeaponPanel, RoleXianWeiTipView, WaiGuanSoulPanel }
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: {
    [ModuleIds.waiGuan]: () => new TabModule(new WaiGuanController()),
    [ModuleIds.tuJian]: () => new TabModule(new TuJianController()),
  },
  panels,
}
