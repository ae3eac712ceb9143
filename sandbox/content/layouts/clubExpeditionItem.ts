import { background, bar, box, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [126, 150]
const MIDDLE = WIDTH / 2
const PORTRAIT = { y: 92, size: 108 }
const BAR = { y: 16, width: 108 }

export default panel(
  WIDTH,
  HEIGHT,
  background(
    'board/ui_innerBoard',
    MIDDLE - PORTRAIT.size / 2,
    PORTRAIT.y - PORTRAIT.size / 2,
    PORTRAIT.size,
    PORTRAIT.size,
  ),
  imageSlot('bossIcon', MIDDLE, PORTRAIT.y, { scale: 0.94 }),
  box('selectView', 'board/ui_board15', MIDDLE - 57, PORTRAIT.y - 57, 114, 114),
  image('haskillImg', 'flag/ui_killedFlag', MIDDLE, PORTRAIT.y),
  box('progressBg__1', 'bar/ui_barBg', MIDDLE - BAR.width / 2 - 6, BAR.y - 10, BAR.width + 12, 20),
  bar('loadingBar', 'bar/ui_bar8', MIDDLE, BAR.y, BAR.width),
  label('numLabel', MIDDLE, BAR.y, styles.small, 'centre'),
)
