import { FOLLOW_WIDTH } from './kit/follow'
import { background, bar, imageSlot, label, panel } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const BAR = { x: GAP, width: 172 }

export default panel(
  FOLLOW_WIDTH,
  70,
  label('speedLabel', BAR.x, 50, styles.small),
  background('bar/ui_barBg', BAR.x, 12, BAR.width, 20),
  bar('countBar', 'bar/ui_goldBar', BAR.x + BAR.width / 2, 22, BAR.width - 12, 0),
  imageSlot('boxIcon', 222, 35),
)
