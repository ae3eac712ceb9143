import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { ClubController } from './window/ClubController'

export const feature: Feature = {
  modules: { [ModuleIds.club]: () => new TabModule(new ClubController()) },
}
