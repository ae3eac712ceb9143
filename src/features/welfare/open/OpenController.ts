import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { closeAtMidnight } from '../closeAtMidnight'
import { OpenPanel } from './OpenPanel'

/** Opens the window with the races and offers of a server's first days. */
export class OpenController extends TabController {
  protected readonly tabs = {
    [PanelTabType.open]: closeAtMidnight(() => new OpenPanel()),
  }
}
