import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, scoreBoard } from './kit/follow'
import { box, group, label, panel, within } from './kit/notation'
import { styles } from './kit/styles'

/** Five rows between the title and the own one. */
const HEIGHT = 38 + 5 * FOLLOW_ROW_HEIGHT + 46
/** Beside the head of whom the player fights. */
const CAMPS = { x: 72, width: 380, height: 54 }
const CAMP_NAMES = ['仙', '妖', '魔']

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  scoreBoard(HEIGHT),
  within(
    group('teamScoreView', 0, 0, CAMPS.x + CAMPS.width, CAMPS.height),
    box('', 'board/ui_innerBoard', CAMPS.x, 0, CAMPS.width, CAMPS.height, { opacity: 215 }),
    CAMP_NAMES.map((name, i) => {
      const left = CAMPS.x + 14 + (i * CAMPS.width) / CAMP_NAMES.length
      return [
        label('', name, left, CAMPS.height / 2, styles.title),
        label(`numberLabel${i + 1}`, '', left + 40, 40, styles.note),
        label(`scoreLabel${i + 1}`, '', left + 40, 16, styles.text),
      ]
    }),
  ),
)
