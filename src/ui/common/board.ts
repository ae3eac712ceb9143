import { QVImageView } from '../widgets/QVImageView'

/**
 * Creates a background of any size from a nine-slice picture. Only the pixel at the insets is stretched. The origin is
 * the lower left corner.
 */
export function makeBoard(
  frame: string,
  [x, y]: readonly [x: number, y: number],
  width: number,
  height: number,
) {
  const board = new QVImageView()
  board.setFrame(frame)
  board.scale9 = true
  board.setCapInsets({ x, y, width: 1, height: 1 })
  board.setAnchorPoint(0, 0)
  board.setContentSize(width, height)
  return board
}

/** Creates the background of a tip. It blocks touches, since a touch that reaches the mask below closes the tip. */
export function makeTipBoard(width: number, height: number) {
  const board = makeBoard('board/ui_board6.png', [40, 40], width, height)
  board.blockTouches()
  return board
}
