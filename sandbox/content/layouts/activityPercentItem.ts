import { bar, box, image, label, panel, picture, within } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [446, 104]
const BAR_WIDTH = 420
const REWARD_BOX_NUMBERS = [1, 2, 3, 4]
const rewardBoxX = (i: number) => (BAR_WIDTH / REWARD_BOX_NUMBERS.length) * i - 22

export default panel(
  WIDTH,
  HEIGHT,
  within(
    box('progressBg', 'bar/ui_barBg', 6, 0, BAR_WIDTH + 12, 20),
    bar('loadingBar', 'bar/ui_jadeBar', BAR_WIDTH / 2 + 6, 10, BAR_WIDTH, 0),
  ),
  REWARD_BOX_NUMBERS.map(i => image(`box${i}`, `icon/ui_boxIcon${i}`, rewardBoxX(i), 74, { scale: 0.9 })),
  REWARD_BOX_NUMBERS.map(i => picture('icon/ui_danCount', rewardBoxX(i), 34, { scaleX: 1.4 })),
  REWARD_BOX_NUMBERS.map(i => label(`progressLabel${i}`, rewardBoxX(i), 34, styles.note, 'centre')),
)
