import { box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [240, 92]

export default panel(
  WIDTH,
  HEIGHT,
  box('btnImg', 'board/ui_board7', 0, 0, WIDTH, HEIGHT),
  image('equipCell', 'cell/ui_cell1', 50, 46, { scale: 0.9 }),
  label('nameLabel', 102, 46, styles.text, 'left', { room: 128 }),
  image('tipIcon', 'icon/ui_numTipIcon', WIDTH - 14, HEIGHT - 14),
)
