import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { closeAtMidnight } from '../closeAtMidnight'
import { LoginGiftPanel } from './LoginGiftPanel'

/** Opens the login gifts of a server's first seven days. */
export class LoginGiftController extends TabController {
  protected readonly tabs = {
    [PanelTabType.loginGift]: closeAtMidnight(() => new LoginGiftPanel()),
  }
}
