import { background, label, panel, text } from './kit/notation'
import { line, TITLE_HEIGHT, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 290]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  label('titleLabel', WIDTH / 2, HEIGHT - TITLE_HEIGHT / 2, styles.title, 'centre', { text: '改名' }),
  line(WIDTH / 2, HEIGHT - TITLE_HEIGHT, WIDTH - 48),
  background('board/ui_board3', 60, 142, 360, 56),
  label('nameLabel', 76, 170, styles.text, 'left', { room: 328 }),
  text('每次改名花费500钻石', WIDTH / 2, 116, styles.note, 'centre'),
  textButton('btn1', 140, 54, { caption: '确定', width: 160, kind: 'main' }),
  textButton('btn2', 340, 54, { caption: '取消', width: 160 }),
)
