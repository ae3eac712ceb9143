import { QVImageView } from '../widgets/QVImageView'

type Inset = readonly [x: number, y: number]

/** The pixel of each nine-slice picture that is stretched, from its upper left corner. */
const INSETS = {
  'bar/ui_bar17.png': [65, 16],
  'bar/ui_bar22.png': [158, 21],
  'bar/ui_newlyBar3.jpg': [20, 20],
  'board/ui_alphaBoard.png': [4, 4],
  'board/ui_blackBoard.png': [4, 4],
  'board/ui_board3.png': [20, 20],
  'board/ui_board6.png': [40, 40],
  'board/ui_board9.png': [20, 20],
  'board/ui_board11.png': [51, 18],
  'board/ui_board15.png': [15, 15],
  'btn/ui_btn1_2.png': [20, 27],
} as const satisfies Readonly<Record<string, Inset>>

/** Creates a background of any size from a nine-slice picture. The origin is the lower left corner. */
export function makeBoard(frame: keyof typeof INSETS, width: number, height: number) {
  return makeBoardWithInset(frame, INSETS[frame], width, height)
}

export function makeBoardWithInset(frame: string, [x, y]: Inset, width: number, height: number) {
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
  const board = makeBoard('board/ui_board6.png', width, height)
  board.blockTouches()
  return board
}
