import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { LoginGiftPanel } from './loginGift/LoginGiftPanel'
import { WelfareController } from './WelfareController'

export const feature: Feature = {
  modules: {
    [ModuleIds.welfare]: () => new TabModule(new WelfareController()),
  },
  panels: { LoginGiftPanel },
}
