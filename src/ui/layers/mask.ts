import { gameData } from '../../core/roots'
import { makeBoard } from '../common/board'
import type { QVPanel } from '../widgets/QVPanel'

/** Creates a dark overlay of the size of the window. With a listener it also blocks touches on everything below. */
export function makeMask(opacity: number) {
  const mask = makeBoard('board/ui_blackBoard.png', gameData.winWidth, gameData.winHeight)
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
