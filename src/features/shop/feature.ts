import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { ShopController } from './goods/ShopController'
import { PayPanel } from './pay/PayPanel'
import { PrePayPanel } from './pay/PrePayPanel'
import { WelfareZhuanShuGiftBuyView } from './pay/WelfareZhuanShuGiftBuyView'
import { VipController } from './vip/VipController'

const panels = { PayPanel, PrePayPanel, WelfareZhuanShuGiftBuyView }
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  panels,
  modules: {
    [ModuleIds.shop]: () => new TabModule(new ShopController()),
    [ModuleIds.vip]: () => new TabModule(new VipController()),
  },
}
