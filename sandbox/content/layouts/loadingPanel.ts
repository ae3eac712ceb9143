import { bar, box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// The client moves `barRight`, the spark at the end of the bar, from x 160 to 1032.
export default panel(
  1200,
  640,
  box('maskBg', 'board/ui_blackBoard', 0, 0, 1200, 640),
  image('bg', '', 600, 320),
  image('img', '', 600, 327),
  image('logo', '', 600, 580, { scale: 0.5 }),
  label('tipsLabel', '', 600, 90, styles.text, 'centre'),
  box('', 'bar/ui_barBg', 152, 27, 888, 26),
  bar('loadingBar', 'bar/ui_jadeBar', 596, 40, 872, 0),
  image('barRight', 'effect/effect_13', 160, 40, { scale: 0.6 }),
)
