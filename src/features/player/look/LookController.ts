import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { PropertyPanel } from '../role/PropertyPanel'
import { LookComparePanel } from './LookComparePanel'
import { LookFashionPanel } from './LookFashionPanel'

/** In this mode a panel shows the player in `LookInfo` instead of the local player. */
const LOOK_MODE = 1

/** Opens the tabs in the window of another player. */
export class LookController extends TabController {
  protected readonly tabs = {
    [PanelTabType.lookRole]: () => new PropertyPanel(null, gameData.lookInfo),
    [PanelTabType.lookWaiguan]: () => facade.panels.make('AdvancePanel', this, undefined, LOOK_MODE),
    [PanelTabType.lookSoul]: () => facade.panels.make('WaiGuanSoulPanel', this, undefined, LOOK_MODE),
    [PanelTabType.lookFashion]: () => new LookFashionPanel(),
    [PanelTabType.lookCompare]: () => new LookComparePanel(),
  }
}
