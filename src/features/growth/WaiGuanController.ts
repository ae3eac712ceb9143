import { PanelTabType } from '../../data/PanelTabType'
import { TabController } from '../../ui/layers/TabController'
import { AdvancePanel } from './advance/AdvancePanel'
import { WaiGuanPetPanel, WaiGuanRiderPanel, WaiGuanWingPanel } from './skins'
import { WaiGuanSoulPanel } from './soul/WaiGuanSoulPanel'

/** Opens the window of the companions (外观): their upgrades, souls and skins. */
export class WaiGuanController extends TabController {
  protected readonly tabs = {
    [PanelTabType.advance]: (page: number) => new AdvancePanel(this, page),
    [PanelTabType.waiGuan_soul]: (page: number) => new WaiGuanSoulPanel(this, page),
    [PanelTabType.huaXing_rider]: () => new WaiGuanRiderPanel(),
    [PanelTabType.huaXing_pet]: () => new WaiGuanPetPanel(),
    [PanelTabType.huaXing_wing]: () => new WaiGuanWingPanel(),
  }
}
