import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { KuozhanGiftPanel } from './gifts/KuozhanGiftPanel'
import { WelcomePanel } from './gifts/WelcomePanel'
import { FeiXianController } from './goals/FeiXianController'
import { LoginGiftController } from './loginGift/LoginGiftController'
import { OnlineAwardPanel } from './online/OnlineAwardPanel'
import { OpenController } from './open/OpenController'
import { WaiXingChongJiePanel } from './open/WaiXingChongJiePanel'
import { DailyFirstRechargePanel } from './recharge/DailyFirstRechargePanel'
import { OpenLeiChongController } from './recharge/OpenLeiChongController'
import { ReturnGiftPanel } from './recharge/ReturnGiftPanel'
import { LuckyTreasureAwardView } from './treasure/LuckyTreasureAwardView'
import { LuckyTreasurePanel } from './treasure/LuckyTreasurePanel'
import { WelfareController } from './WelfareController'

const panels = {
  DailyFirstRechargePanel,
  KuozhanGiftPanel,
  LuckyTreasureAwardView,
  LuckyTreasurePanel,
  OnlineAwardPanel,
  ReturnGiftPanel,
  WaiXingChongJiePanel,
  WelcomePanel,
}
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: {
    [ModuleIds.openLeiChong]: () => new TabModule(new OpenLeiChongController()),
    [ModuleIds.open]: () => new TabModule(new OpenController()),
    [ModuleIds.feiXian]: () => new TabModule(new FeiXianController()),
    [ModuleIds.loginGift]: () => new TabModule(new LoginGiftController()),
    [ModuleIds.welfare]: () => new TabModule(new WelfareController()),
  },
  panels,
}
