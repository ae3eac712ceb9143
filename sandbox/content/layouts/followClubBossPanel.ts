import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, followBoard, rankList } from './kit/follow'
import { background, group, image, imageSlot, label, panel, within } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 219
const MIDDLE = FOLLOW_WIDTH / 2
const PORTRAIT_SIZE = 96
const hidden = { visible: false }

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, { titleName: 'bossNameLabel' }),
  rankList('rankPanel', HEIGHT),
  label('tipsLabel1', MIDDLE, 136, styles.note, 'centre', hidden),
  label('tipsLabel2', MIDDLE, 104, styles.text, 'centre', hidden),
  label('timeLabel', MIDDLE, 136, styles.text, 'centre', hidden),
  label('stateLabel', MIDDLE, 104, styles.text, 'centre', hidden),
  within(
    group('timeLayer', 0, -FOLLOW_ROW_HEIGHT - GAP, FOLLOW_WIDTH, 36),
    background('bar/ui_bar17', 0, 0, FOLLOW_WIDTH, 36),
    label('bossNameLabel', GAP, 18, styles.note),
    label('timeLabel', FOLLOW_WIDTH - GAP, 18, styles.text, 'right'),
  ),
  group(
    'headView',
    0,
    0,
    3 * PORTRAIT_SIZE,
    PORTRAIT_SIZE,
    [1, 2, 3].map(i => [
      imageSlot(`headIcon${i}`, (i - 0.5) * PORTRAIT_SIZE, PORTRAIT_SIZE / 4),
      image(`dieFlag${i}`, 'flag/ui_killedFlag', (i - 0.5) * PORTRAIT_SIZE, PORTRAIT_SIZE / 4, {
        scale: 0.7,
      }),
    ]),
  ),
)
