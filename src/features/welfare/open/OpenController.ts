import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { OpenPanel } from './OpenPanel'

/** Opens the races of a server's first days. */
export class OpenController extends TabController {
  protected readonly tabs = {
    [PanelTabType.open]: () => new OpenPanel(),
  }
}
