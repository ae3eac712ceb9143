import { background, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [314, 100]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 4, 3, WIDTH - 8, HEIGHT - 6),
  image('headIcon', 'sceneIcon/PlayerHeadIcon2_1', 54, HEIGHT / 2),
  label('nameLabel', 102, 66, styles.text, 'left', { room: 190 }),
  label('levelLabel', 102, 34, styles.note),
  image('flagImg', 'flag/ui_clubChatTip', WIDTH - 52, 32, { scale: 0.8 }),
)
