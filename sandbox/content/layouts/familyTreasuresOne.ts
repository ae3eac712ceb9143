import { background, bar, box, image, label, panel, text, tiles } from './kit/notation'
import { innerBoard } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const FOOTER_HEIGHT = 112
const BAR = { x: 250, width: 200 }
const REFRESH_BUTTON = { x: 590, width: 170, height: 55 }

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  tiles('scrollView__1', 0, FOOTER_HEIGHT + 12, PAGE_LAYOUT.width, PAGE_LAYOUT.height - FOOTER_HEIGHT - 12),

  innerBoard(0, 0, PAGE_LAYOUT.width, FOOTER_HEIGHT),
  label('Label_1184606', 18, 78, styles.text),
  text('免费挖宝：', 18, 36, styles.note),
  background('bar/ui_barBg', BAR.x - 132, 26, BAR.width + 12, 20),
  bar('countBar', 'bar/ui_jadeBar', BAR.x - 126 + BAR.width / 2, 36, BAR.width, 0),
  label('countLabel', BAR.x + 100, 36, styles.text),
  label('tips_1', REFRESH_BUTTON.x - 10, 86, styles.note, 'right'),
  label('timeLabel', REFRESH_BUTTON.x - 4, 86, styles.text),
  box(
    'refreshBtn',
    'btn/ui_btn1_1',
    REFRESH_BUTTON.x - REFRESH_BUTTON.width / 2,
    38 - REFRESH_BUTTON.height / 2,
    REFRESH_BUTTON.width,
    REFRESH_BUTTON.height,
  ),
  label('refreshLabel', REFRESH_BUTTON.x, 38, styles.heading, 'centre'),
  image('moneyIcon', 'icon/ui_moneyIcon1', REFRESH_BUTTON.x - 60, 38, { scale: 0.8 }),
)
