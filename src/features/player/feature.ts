import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { RoleController } from './role/RoleController'

export const feature: Feature = {
  modules: {
    [ModuleIds.role]: () => new TabModule(new RoleController()),
  },
}
