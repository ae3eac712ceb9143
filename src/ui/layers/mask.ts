import { gameData } from '../../core/roots'
import { QVImageView } from '../widgets/QVImageView'
import type { QVPanel } from '../widgets/QVPanel'

/** Darkens the whole window; with a listener it also keeps the touches from what lies below. */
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

/** For a view that lies in the middle of the window, above all others: darkens whatever is around it. */
export function darkenAround(view: QVPanel, opacity: number) {
  const { winWidth, winHeight } = gameData
  const mask = view.addOwn(makeMask(opacity), -1)
  mask.setContentSize(winWidth * 2, winHeight * 2)
  mask.setPosition(view.width / 2 - winWidth, view.height / 2 - winHeight)
  return mask
}
