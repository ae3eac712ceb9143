import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'

/** Whether a view is on the screen. In the window with tabs, panels of other tabs are alive but not in the scene. */
export function isSeen(view: Node) {
  return view.isShown() && view.getRoot() === facade.gameScene
}
