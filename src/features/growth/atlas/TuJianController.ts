import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { HuanZhuangPanel } from './HuanZhuangPanel'
import { TuJianPanel } from './TuJianPanel'
import { TuJianYaoJingPanel } from './TuJianYaoJingPanel'

/** Opens the atlas, the sets of looks and the cards of the fairies. */
export class TuJianController extends TabController {
  protected readonly tabs = {
    [PanelTabType.tuJian]: () => new TuJianPanel(this),
    [PanelTabType.huanZhuang]: () => new HuanZhuangPanel(),
    [PanelTabType.tuJianYaoJing]: () => new TuJianYaoJingPanel(this),
  }
}
