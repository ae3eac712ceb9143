import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { VipPanel } from './VipPanel'

/** Opens the VIP window. */
export class VipController extends TabController {
  protected readonly tabs = { [PanelTabType.vip]: () => new VipPanel() }
}
