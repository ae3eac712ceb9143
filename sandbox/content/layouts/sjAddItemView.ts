import { box, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { playerInRow } from './kit/player'

const [WIDTH, HEIGHT] = [592, 92]

export default panel(
  WIDTH,
  HEIGHT,
  box('', 'board/ui_board7', 0, 0, WIDTH, HEIGHT),
  playerInRow(HEIGHT / 2, 180),
  textButton('btn2', '拒绝', 374, HEIGHT / 2, 120, 'plain', 'btnLabel2'),
  textButton('btn1', '同意', 514, HEIGHT / 2, 120, 'main', 'btnLabel1'),
)
