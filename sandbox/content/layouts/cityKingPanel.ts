import { background, box, group, imageSlot, label, panel, picture, text } from './kit/notation'
import { MARGIN, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [470, 586]
const MIDDLE = WIDTH / 2
const BUTTONS_Y = 62

export default panel(
  WIDTH,
  HEIGHT,
  box('ImageView_1167066', 'board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  text('战神城主', MIDDLE, HEIGHT - 36, styles.title, 'centre'),
  imageSlot('bg', MIDDLE, 314, { scale: 0.75 }),
  group('characterLayer', MIDDLE, 227, 1, 1),
  background('board/ui_shadeBoard', MARGIN + 2, 119, WIDTH - 2 * MARGIN - 4, 110),
  label('nameLabel', MIDDLE, 482, styles.heading, 'centre', { room: 330 }),
  label('xianweiLabel', MIDDLE, 448, styles.note, 'centre'),
  label('vipLabel', MARGIN + 18, 148, styles.heading),
  picture('flag/ui_strengthFlag', MIDDLE - 30, 148, { scale: 0.8 }),
  label('fightLabel', MIDDLE + 2, 148, styles.heading),
  textButton('chakanBtn', MIDDLE - 102, BUTTONS_Y, { caption: '查看详情', width: 180 }),
  box('mobaiBtn', 'btn/ui_btn1_2', MIDDLE + 12, BUTTONS_Y - 27, 180, 55),
  label('titleLabel2_Copy0', MIDDLE + 102, BUTTONS_Y, styles.heading, 'centre', { text: '膜拜' }),
)
