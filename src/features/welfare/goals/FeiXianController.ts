import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { FeiXianPanel } from './FeiXianPanel'

/** Opens the goals of the first week. */
export class FeiXianController extends TabController {
  protected readonly tabs = {
    [PanelTabType.feiXian]: () => new FeiXianPanel(),
  }
}
