import { facade, gameData } from '../../../core/roots'
import { onClick } from '../../../ui/common/onClick'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** Where the panel of a person stands in the window, with what it shows in it. */
const VIEW = { x: 39, y: 112 }

/** Takes every touch, wherever it is; without another answer to it the panel closes. */
export function coverWindow(view: QVNode, press = () => facade.layerManager.hideNpcPanel()) {
  const cover = view.find('maskBtn', QVImageView)
  cover.setAnchorPoint(0, 0)
  cover.setPosition(-VIEW.x, -VIEW.y)
  cover.setContentSize(gameData.winWidth, gameData.winHeight)
  onClick(cover, press, view)
}
