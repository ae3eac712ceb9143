import { listTabs } from './buttons'
import { Finger } from './Finger'
import type { Game } from './Game'
import type { PanelEntry } from './panelEntries'

/** A page of a panel, by the index of its tab. A panel without tabs has only the page 0. */
export interface Page {
  panel: PanelEntry
  tab: number
}

/** Opens a page, with so many frames for the panel and for the tab. Returns the view of the panel. */
export async function openPage(game: Game, { panel, tab }: Page, settlingFrames: number) {
  panel.open()
  await game.step(settlingFrames)
  const view = panel.findView()
  const tabButton = view && listTabs(view)[tab]
  if (!tabButton) return view
  new Finger().press(tabButton)
  await game.step(settlingFrames)
  return panel.findView()
}
