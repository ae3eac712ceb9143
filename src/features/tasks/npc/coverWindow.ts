import { facade, gameData } from '../../../core/roots'
import { onClick } from '../../../ui/common/onClick'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The position of the dialog and of the task view in the window. Both are parts of the NPC's panel. */
const VIEW_POSITION = { x: 39, y: 112 }

/**
 * Makes a view's mask cover the whole window, so that a touch anywhere calls `press`, which closes the panel by
 * default.
 */
export function coverWindow(view: QVNode, press = () => facade.layerManager.hideNpcPanel()) {
  const cover = view.find('maskBtn', QVImageView)
  cover.setAnchorPoint(0, 0)
  cover.setPosition(-VIEW_POSITION.x, -VIEW_POSITION.y)
  cover.setContentSize(gameData.winWidth, gameData.winHeight)
  onClick(cover, press, view)
}
