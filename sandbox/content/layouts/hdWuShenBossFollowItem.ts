import { FOLLOW_WIDTH } from './kit/follow'
import { bar, box, image, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 70
const BAR = { x: 66, width: 116 }

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  image('stageIcon', 'flag/wuShenBossIcon1', 36, HEIGHT / 2, { scale: 0.75 }),
  label('speedLabel', BAR.x, 50, styles.small),
  box('bg', 'bar/ui_barBg', BAR.x, 12, BAR.width, 20),
  bar('countBar', 'bar/ui_goldBar', BAR.x + BAR.width / 2, 22, BAR.width - 12, 0),
  image('boxIcon', 'icon/ui_boxIcon21', 222, HEIGHT / 2),
  label('numLabel', BAR.x, HEIGHT / 2, styles.small),
  textButton('backBtn', 192, HEIGHT / 2, { caption: '前 往', width: 110, kind: 'main' }),
)
