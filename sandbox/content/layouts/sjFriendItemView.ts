import { box, image, panel } from './kit/notation'
import { playerInRow } from './kit/player'

const [WIDTH, HEIGHT] = [271, 96]

export default panel(
  WIDTH,
  HEIGHT,
  box('bg', 'board/ui_board7', 0, 0, WIDTH, HEIGHT),
  playerInRow(HEIGHT / 2, 165),
  image('tipIcon', 'icon/ui_numTipIcon', WIDTH - 12, HEIGHT - 12),
)
