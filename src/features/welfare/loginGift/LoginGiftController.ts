import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { forToday } from '../forToday'
import { LoginGiftPanel } from './LoginGiftPanel'

/** Opens the gifts for a server's first logins. */
export class LoginGiftController extends TabController {
  protected readonly tabs = {
    [PanelTabType.loginGift]: forToday(() => new LoginGiftPanel()),
  }
}
