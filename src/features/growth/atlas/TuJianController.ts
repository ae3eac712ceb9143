import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { HuanZhuangPanel } from './HuanZhuangPanel'
import { TuJianPanel } from './TuJianPanel'
import { TuJianYaoJingPanel } from './TuJianYaoJingPanel'

/** Opens the window of the atlas (图鉴), with the outfit sets and the fairy cards. */
export class TuJianController extends TabController {
  protected readonly tabs = {
    [PanelTabType.tuJian]: () => new TuJianPanel(this),
    [PanelTabType.huanZhuang]: () => new HuanZhuangPanel(),
    [PanelTabType.tuJianYaoJing]: () => new TuJianYaoJingPanel(this),
  }
}
