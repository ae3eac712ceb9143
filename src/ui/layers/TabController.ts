import { facade } from '../../core/roots'
import type { QVNode } from '../widgets/QVNode'
import { LiveViews } from './LiveViews'
import { PanelSlots } from './PanelSlots'

/** The page is the number with which the tab was opened, 0 without one; the data is whatever else came. */
export type TabMaker = (page: number, data: unknown) => QVNode | null | undefined

/**
 * Fills tabs of the large window (`PanelTabType`) with their panels: each is made when its tab is first opened, and
 * forgotten when the window ends it.
 */
export abstract class TabController {
  protected abstract readonly tabs: Readonly<Record<number, TabMaker>>
  /** What the feature opens above its window. */
  protected readonly slots = new PanelSlots()
  private readonly panels = new LiveViews<number>()

  /** A panel that is there already keeps the page that it shows. */
  openTab(tab: number, data?: unknown) {
    const page = typeof data === 'number' ? data : 0
    const panel = this.panels.get(tab) ?? this.panels.add(tab, this.tabs[tab]?.(page, data))
    if (panel) facade.layerManager.uiPanelContainer?.showPanel(panel, tab)
  }

  getPanel(tab: number) {
    return this.panels.get(tab)
  }
}
