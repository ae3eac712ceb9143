import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { RankController } from './window/RankController'

export const feature: Feature = {
  modules: { [ModuleIds.rank]: () => new TabModule(new RankController()) },
}
