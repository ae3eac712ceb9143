import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'

/** Whether a view stands on the screen: the large window keeps the pages of its other tabs off it. */
export function isSeen(view: Node) {
  return view.isShown() && view.getRoot() === facade.gameScene
}
