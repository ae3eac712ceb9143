import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { forToday } from '../forToday'
import { FeiXianPanel } from './FeiXianPanel'

/** Opens the goals of the first week. */
export class FeiXianController extends TabController {
  protected readonly tabs = {
    [PanelTabType.feiXian]: forToday(() => new FeiXianPanel()),
  }
}
