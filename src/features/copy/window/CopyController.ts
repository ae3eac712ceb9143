import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { XuanshangPanel } from '../bounty/XuanshangPanel'
import { CopyPanel } from './CopyPanel'
import { CopyShopPanel } from './CopyShopPanel'
import { CopyShouHuMatchPanel } from './CopyShouHuMatchPanel'

/** The tabs of the copy window, and the panels that open above it. */
export class CopyController extends TabController {
  protected override readonly tabs = {
    [PanelTabType.copy]: (page: number) => new CopyPanel(this, page),
    [PanelTabType.xuanshang]: () => new XuanshangPanel(),
  }

  showMatchPanel() {
    this.slots.show(CopyShouHuMatchPanel)
  }

  showShopPanel(shopType: number) {
    this.slots.show(CopyShopPanel, shopType)
  }
}
