import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { ShopController } from './goods/ShopController'
import { RankController } from './rank/RankController'

export const feature: Feature = {
  modules: {
    [ModuleIds.shop]: () => new TabModule(new ShopController()),
    [ModuleIds.rank]: () => new TabModule(new RankController()),
  },
}
