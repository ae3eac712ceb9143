import { background, box, label, panel, text } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [435, 80]
const BUTTON_WIDTH = 116

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  label('typeNameLabel', 18, 54, styles.text, 'left', { room: 170 }),
  text('活跃', 18, 24, styles.note),
  label('numLabel', 66, 24, styles.text),
  text('剩余次数', 164, 24, styles.note),
  label('infoLabel', 254, 24, styles.text),
  box('sendBtn_Copy0', 'btn/ui_btn1_2', WIDTH - BUTTON_WIDTH - 12, 12, BUTTON_WIDTH, 55),
  label('btnLabel', WIDTH - BUTTON_WIDTH / 2 - 12, 40, styles.heading, 'centre', { text: '前 往' }),
  label('stateLabel', WIDTH - BUTTON_WIDTH / 2 - 12, 40, styles.text, 'centre'),
)
