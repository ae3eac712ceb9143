import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { FeiXianController } from './goals/FeiXianController'
import { LoginGiftPanel } from './loginGift/LoginGiftPanel'
import { OnlineAwardPanel } from './online/OnlineAwardPanel'
import { OpenController } from './open/OpenController'
import { DailyFirstRechargePanel } from './recharge/DailyFirstRechargePanel'
import { OpenLeiChongController } from './recharge/OpenLeiChongController'
import { ReturnGiftPanel } from './recharge/ReturnGiftPanel'
import { LuckyTreasureAwardView } from './treasure/LuckyTreasureAwardView'
import { LuckyTreasurePanel } from './treasure/LuckyTreasurePanel'
import { WelfareController } from './WelfareController'

export const feature: Feature = {
  modules: {
    [ModuleIds.openLeiChong]: () => new TabModule(new OpenLeiChongController()),
    [ModuleIds.open]: () => new TabModule(new OpenController()),
    [ModuleIds.feiXian]: () => new TabModule(new FeiXianController()),
    [ModuleIds.welfare]: () => new TabModule(new WelfareController()),
  },
  panels: {
    DailyFirstRechargePanel,
    LoginGiftPanel,
    LuckyTreasureAwardView,
    LuckyTreasurePanel,
    OnlineAwardPanel,
    ReturnGiftPanel,
  },
}
