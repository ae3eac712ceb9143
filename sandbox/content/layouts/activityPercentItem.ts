import { bar, box, image, label, panel, picture, within } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [446, 104]
const BAR_WIDTH = 420
const BOX_NUMBERS = [1, 2, 3, 4]
const boxX = (i: number) => (BAR_WIDTH / BOX_NUMBERS.length) * i - 22

export default panel(
  WIDTH,
  HEIGHT,
  within(
    box('progressBg', 'bar/ui_barBg', 6, 0, BAR_WIDTH + 12, 20),
    bar('loadingBar', 'bar/ui_jadeBar', BAR_WIDTH / 2 + 6, 10, BAR_WIDTH, 0),
  ),
  BOX_NUMBERS.map(i => image(`box${i}`, `icon/ui_boxIcon${i}`, boxX(i), 74, { scale: 0.9 })),
  BOX_NUMBERS.map(i => picture('icon/ui_danCount', boxX(i), 34, { scaleX: 1.4 })),
  BOX_NUMBERS.map(i => label(`progressLabel${i}`, boxX(i), 34, styles.note, 'centre')),
)
