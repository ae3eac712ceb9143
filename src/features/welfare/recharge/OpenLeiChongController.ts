import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { closeAtMidnight, closeWindow } from '../closeAtMidnight'
import { areAllTiersClaimed, OpenLeiChongPanel } from './OpenLeiChongPanel'

/** Opens the recharge gifts of a server's first day, unless all of them are claimed. */
export class OpenLeiChongController extends TabController {
  protected readonly tabs = {
    [PanelTabType.openLeiChong]: closeAtMidnight(() => this.makePanel()),
  }

  private makePanel() {
    if (!areAllTiersClaimed()) return new OpenLeiChongPanel()
    closeWindow()
    return null
  }
}
