import { background, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { playerInRow } from './kit/player'

const [WIDTH, HEIGHT] = [592, 92]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  playerInRow(HEIGHT / 2, 180),
  textButton('btn2', 374, HEIGHT / 2, { caption: '拒绝', width: 120, captionName: 'btnLabel2' }),
  textButton('btn1', 514, HEIGHT / 2, {
    caption: '同意',
    width: 120,
    kind: 'main',
    captionName: 'btnLabel1',
  }),
)
