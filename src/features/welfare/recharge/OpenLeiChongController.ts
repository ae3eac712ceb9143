import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { closeWindow, forToday } from '../forToday'
import { areAllTiersClaimed, OpenLeiChongPanel } from './OpenLeiChongPanel'

/** Opens what a server's first payments bring, as long as something is left. */
export class OpenLeiChongController extends TabController {
  protected readonly tabs = {
    [PanelTabType.openLeiChong]: forToday(() => this.makePanel()),
  }

  private makePanel() {
    if (!areAllTiersClaimed()) return new OpenLeiChongPanel()
    closeWindow()
    return null
  }
}
