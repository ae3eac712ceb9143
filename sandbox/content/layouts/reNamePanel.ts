import { box, label, panel } from './kit/notation'
import { line, TITLE_HEIGHT, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 290]

export default panel(
  WIDTH,
  HEIGHT,
  box('', 'board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  label('titleLabel', '改名', WIDTH / 2, HEIGHT - TITLE_HEIGHT / 2, styles.title, 'centre'),
  line(WIDTH / 2, HEIGHT - TITLE_HEIGHT, WIDTH - 48),
  box('', 'board/ui_board3', 60, 142, 360, 56),
  label('nameLabel', '', 76, 170, styles.text, 'left', { room: 328 }),
  label('', '每次改名花费500钻石', WIDTH / 2, 116, styles.note, 'centre'),
  textButton('btn1', '确定', 140, 54, 160, 'main'),
  textButton('btn2', '取消', 340, 54, 160),
)
