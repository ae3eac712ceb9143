import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { background, button, group, label, list, panel, within } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 300
const TIME_STRIP = { width: 300, height: 43 }

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, { titleName: 'bossName' }),
  list('listView', 0, 44, FOLLOW_WIDTH, HEIGHT - 44 - 44),
  label('tipsLabel', GAP, 22, styles.note),
  label('numsLabel', FOLLOW_WIDTH - GAP, HEIGHT - 17, styles.note, 'right'),
  button('infoBtn', 'btn/ui_helpBtn', FOLLOW_WIDTH - 20, 22, { scale: 0.7 }),
  within(
    group('timeLayer', 0, 0, TIME_STRIP.width, TIME_STRIP.height),
    background('bar/ui_bar22', 0, 0, TIME_STRIP.width, TIME_STRIP.height),
    label('bossNameLabel', TIME_STRIP.width / 2, TIME_STRIP.height / 2, styles.text, 'centre'),
  ),
)
