import { bar, box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// The bar's end moves from x 160 to 1032.
export default panel(
  1200,
  640,
  box('maskBg', 'board/ui_blackBoard', 0, 0, 1200, 640),
  image('bg', '', 600, 320),
  image('img', '', 600, 340),
  image('logo', '', 600, 560),
  label('tipsLabel', '', 600, 110, styles.text, 'centre'),
  box('', 'bar/ui_barBg', 150, 48, 892, 26),
  bar('loadingBar', 'bar/ui_jadeBar', 596, 60, 872, 0),
  image('barRight', 'effect/effect_12', 160, 60),
)
