import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { ShopPanel } from './ShopPanel'

/** Opens the shop. */
export class ShopController extends TabController {
  protected readonly tabs = { [PanelTabType.shop]: () => new ShopPanel() }

  /** The shop always opens with the items for diamonds. */
  override openTab(tab: number) {
    super.openTab(tab)
    const panel = this.getPanel(tab)
    const diamondTab = 0
    if (panel instanceof ShopPanel) panel.setBtnSelect(diamondTab)
  }
}
