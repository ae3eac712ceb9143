import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { closeAtMidnight } from '../closeAtMidnight'
import { FeiXianPanel } from './FeiXianPanel'

/** Opens the window with the goals of a role's first week (飞仙). */
export class FeiXianController extends TabController {
  protected readonly tabs = {
    [PanelTabType.feiXian]: closeAtMidnight(() => new FeiXianPanel()),
  }
}
