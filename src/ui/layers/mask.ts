import { gameData } from '../../core/roots'
import { QVImageView } from '../widgets/QVImageView'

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
