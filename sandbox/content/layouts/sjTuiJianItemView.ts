import { background, checkBox, panel } from './kit/notation'
import { playerInRow } from './kit/player'

const [WIDTH, HEIGHT] = [273, 109]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  playerInRow(HEIGHT / 2, 130),
  checkBox('checkBox', WIDTH - 24, HEIGHT - 26),
)
