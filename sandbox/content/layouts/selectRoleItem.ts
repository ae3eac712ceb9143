import { background, button, group, image, label, panel, text } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [276, 98]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board6', 0, 0, WIDTH, HEIGHT),
  label('createLabel', WIDTH / 2, HEIGHT / 2, styles.heading, 'centre', { text: '创建角色' }),
  group(
    'roleLayer',
    0,
    0,
    WIDTH,
    HEIGHT,
    image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', 50, 49),
    label('nickLabel', 96, 64, styles.heading, 'left', { room: 140 }),
    text('等级', 96, 32, styles.note),
    label('levelLabel', 142, 32, styles.text),
    label('xianweiLabel', 180, 32, styles.note),
    button('delBtn', 'btn/ui_closeBtn2', 258, 80, { scale: 0.6 }),
  ),
)
