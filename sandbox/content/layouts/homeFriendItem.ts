import { background, image, label, panel, picture } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [172, 183]
const MIDDLE = WIDTH / 2

// The icons below the name show what the player can do in the friend's garden.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 4, 4, WIDTH - 8, HEIGHT - 8),
  image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', MIDDLE, 128),
  picture('icon/ui_bossLevelBg1', 34, 148, { scale: 0.66 }),
  label('rankLabel', 34, 148, styles.text, 'centre'),
  label('nickLabel', MIDDLE, 72, styles.text, 'centre', { room: 150 }),
  image('flagImg1', 'icon/home_caiji', 40, 34, { scale: 0.46 }),
  image('flagImg2', 'icon/home_jiaoshui', MIDDLE, 34, { scale: 0.46 }),
  image('flagImg3', 'icon/home_weiyang', WIDTH - 40, 34, { scale: 0.46 }),
)
