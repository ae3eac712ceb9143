import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { BagPanel } from './BagPanel'
import { PropertyPanel } from './PropertyPanel'
import { RenameView } from './RenameView'
import { RoleFashionPanel } from './RoleFashionPanel'
import { TitlePanel } from './TitlePanel'

/** Opens the tabs in the window of the local player: bag, properties, clothes and titles. */
export class RoleController extends TabController {
  protected readonly tabs = {
    [PanelTabType.bag]: () => new BagPanel(this),
    [PanelTabType.property]: () => new PropertyPanel(this),
    [PanelTabType.fashion]: () => new RoleFashionPanel(),
    [PanelTabType.title]: () => new TitlePanel(),
  }

  showRenameView() {
    this.slots.show(RenameView, this)
  }

  hideRenameView() {
    this.slots.close(RenameView)
  }
}
