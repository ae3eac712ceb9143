import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { forToday } from '../forToday'
import { OpenPanel } from './OpenPanel'

/** Opens the races of a server's first days. */
export class OpenController extends TabController {
  protected readonly tabs = {
    [PanelTabType.open]: forToday(() => new OpenPanel()),
  }
}
