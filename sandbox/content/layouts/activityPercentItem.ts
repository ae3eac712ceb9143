import { bar, box, image, label, panel, within } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [446, 104]
const BAR = 420

export default panel(
  WIDTH,
  HEIGHT,
  within(
    box('progressBg', 'bar/ui_barBg', 6, 0, BAR + 12, 20),
    bar('loadingBar', 'bar/ui_jadeBar', BAR / 2 + 6, 10, BAR, 0),
  ),
  [1, 2, 3, 4].map(i => {
    const x = 12 + (BAR / 4) * i - 34
    return [
      image(`box${i}`, `icon/ui_boxIcon${i}`, x, 74, { scale: 0.9 }),
      label(`progressLabel${i}`, '', x, 34, styles.note, 'centre'),
    ]
  }),
)
