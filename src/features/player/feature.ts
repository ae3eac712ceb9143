import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { LookController } from './look/LookController'
import { RoleController } from './role/RoleController'
import { WeaponController } from './weapon/WeaponController'
import { WeaponXiLianPanel } from './weapon/WeaponXiLianPanel'

const panels = { WeaponXiLianPanel }
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: {
    [ModuleIds.role]: () => new TabModule(new RoleController()),
    [ModuleIds.look]: () => new TabModule(new LookController()),
    [ModuleIds.weapon]: () => new TabModule(new WeaponController()),
  },
  panels,
}
