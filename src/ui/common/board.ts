import { QVImageView } from '../widgets/QVImageView'

/** A board of any size, held at its lower left corner. Only the pixel at the insets is stretched. */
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

/** The board of what floats above the panels. It takes its touches: those beside it close the tip. */
export function makeTipBoard(width: number, height: number) {
  const board = makeBoard('board/ui_board6.png', [40, 40], width, height)
  board.blockTouches()
  return board
}
