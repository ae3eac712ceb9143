import { bar, box, image, label, panel, picture, within } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [446, 104]
const BAR_WIDTH = 420
const BOXES = [1, 2, 3, 4]
const boxX = (i: number) => (BAR_WIDTH / BOXES.length) * i - 22

export default panel(
  WIDTH,
  HEIGHT,
  within(
    box('progressBg', 'bar/ui_barBg', 6, 0, BAR_WIDTH + 12, 20),
    bar('loadingBar', 'bar/ui_jadeBar', BAR_WIDTH / 2 + 6, 10, BAR_WIDTH, 0),
  ),
  BOXES.map(i => image(`box${i}`, `icon/ui_boxIcon${i}`, boxX(i), 74, { scale: 0.9 })),
  BOXES.map(i => picture('icon/ui_danCount', boxX(i), 34, { scaleX: 1.4 })),
  BOXES.map(i => label(`progressLabel${i}`, boxX(i), 34, styles.note, 'centre')),
)
