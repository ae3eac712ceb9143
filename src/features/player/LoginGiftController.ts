import { facade } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'
import { TabController } from '../../ui/layers/TabController'

/** Opens the gifts for a server's first logins. */
export class LoginGiftController extends TabController {
  protected readonly tabs = {
    [PanelTabType.loginGift]: () => facade.panels.make('LoginGiftPanel'),
  }
}
