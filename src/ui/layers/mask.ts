import { gameData } from '../../core/roots'
import { QVImageView } from '../widgets/QVImageView'
import type { QVPanel } from '../widgets/QVPanel'

/** Creates a dark overlay of the size of the window. With a listener it also blocks touches on everything below. */
export function makeMask(opacity: number) {
  const mask = new QVImageView()
  mask.setFrame('board/ui_blackBoard.png')
  mask.scale9 = true
  mask.setCapInsets({ x: 4, y: 4, width: 1, height: 1 })
  mask.setContentSize(gameData.winWidth, gameData.winHeight)
  mask.setAnchorPoint(0, 0)
  mask.opacity = opacity
  return mask
}

/** Darkens everything around a centred panel. For panels in the top layer, which has no mask of its own. */
export function darkenAround(view: QVPanel, opacity: number) {
  const { winWidth, winHeight } = gameData
  const mask = view.addOwn(makeMask(opacity), -1)
  mask.setContentSize(winWidth * 2, winHeight * 2)
  mask.setPosition(view.width / 2 - winWidth, view.height / 2 - winHeight)
  return mask
}
