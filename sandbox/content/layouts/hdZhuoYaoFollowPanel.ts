import { countLayer } from './kit/countLayer'
import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { image, label, panel, text } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 240
const ROW_HEIGHT = 54
const REWARD_BOX_X = 40
/** The x of the three kinds of imps, to the right of the box. */
const IMP_X = [104, 166, 228]

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT),
  label('desLabel', GAP, HEIGHT - 20, styles.note),
  label('expLabel', FOLLOW_WIDTH - GAP, HEIGHT - 20, styles.small, 'right'),
  ['竹叶', '灰毛', '顽石'].map((kind, i) => text(kind, IMP_X[i]!, HEIGHT - 54, styles.note, 'centre')),
  [1, 2, 3].map(box => {
    const y = HEIGHT - 72 - (box - 0.5) * ROW_HEIGHT
    return [
      image(`box${box}`, 'cell/ui_cell1', REWARD_BOX_X, y, { scale: 0.6 }),
      IMP_X.map((x, i) => label(`label${(box - 1) * 3 + i + 1}`, x, y, styles.small, 'centre')),
      image(`hasGotFlag${box}`, 'flag/ui_metFlag', REWARD_BOX_X, y + 6, { zorder: 2 }),
    ]
  }),
  countLayer,
)
