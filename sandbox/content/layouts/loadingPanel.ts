import { background, bar, box, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// The client moves `barRight`, the spark at the end of the bar, from x 160 to 1032.
export default panel(
  1200,
  640,
  box('maskBg', 'board/ui_blackBoard', 0, 0, 1200, 640),
  imageSlot('bg', 600, 320),
  imageSlot('img', 600, 327),
  imageSlot('logo', 600, 580, { scale: 0.5 }),
  label('tipsLabel', 600, 90, styles.text, 'centre'),
  background('bar/ui_barBg', 152, 27, 888, 26),
  bar('loadingBar', 'bar/ui_jadeBar', 596, 40, 872, 0),
  image('barRight', 'effect/effect_13', 160, 40, { scale: 0.6 }),
)
