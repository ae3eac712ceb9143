import { facade } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { LiveViews } from './LiveViews'
import { PanelSlots } from './PanelSlots'

/**
 * Creates the panel of a tab. `data` is what was passed to open the tab. If it is a number, `page` is the same number,
 * otherwise 0.
 */
export type TabMaker = (page: number, data: unknown) => QVNode | null | undefined

/**
 * Provides the panels for tabs of the window with tabs. Each panel is created when its tab is first opened, and created
 * again after the window has disposed it.
 */
export abstract class TabController {
  /** The panel makers by tab number, see `PanelTabType`. */
  protected abstract readonly tabs: Readonly<Record<number, TabMaker>>
  /** The floating panels that this feature opens above the window. */
  protected readonly slots = new PanelSlots()
  private readonly panels = new LiveViews<number>()

  /** Opens the panel of a tab. If it already exists, it keeps its current page. */
  openTab(tab: number, data?: unknown) {
    const page = typeof data === 'number' ? data : 0
    const panel = this.panels.get(tab) ?? this.panels.add(tab, this.tabs[tab]?.(page, data))
    if (panel) facade.layerManager.uiPanelContainer?.showPanel(panel, tab)
  }

  getPanel(tab: number) {
    return this.panels.get(tab)
  }
}
