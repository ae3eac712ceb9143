import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { RankPanel } from './RankPanel'

/** Opens the rank window. */
export class RankController extends TabController {
  protected readonly tabs = { [PanelTabType.rank]: (page: number) => new RankPanel(page) }
}
