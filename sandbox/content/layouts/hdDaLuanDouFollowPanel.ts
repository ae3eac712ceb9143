import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, scoreBoard } from './kit/follow'
import { background, box, group, label, panel, picture, text, within } from './kit/notation'
import { styles } from './kit/styles'

/** Room for the title, five rows, and the player's own row. */
const HEIGHT = 38 + 5 * FOLLOW_ROW_HEIGHT + 46
/** The scores of the camps, to the right of the target's portrait even in the narrowest window. */
const CAMPS = { x: 160, width: 380, height: 54 }
/** The fighters of the first camp look like golems. */
const CAMP_NAMES = ['妖', '魔', '仙']

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  scoreBoard(HEIGHT),
  within(
    group('teamScoreView', 0, 0, CAMPS.x + CAMPS.width, CAMPS.height),
    background('board/ui_innerBoard', CAMPS.x, 0, CAMPS.width, CAMPS.height, { opacity: 215 }),
    CAMP_NAMES.map((name, i) => {
      const width = CAMPS.width / CAMP_NAMES.length
      const left = CAMPS.x + 14 + i * width
      return [
        within(
          box(`ownFlag${i + 1}`, 'board/ui_board8', CAMPS.x + i * width, 0, width, CAMPS.height),
          picture('bar/ui_bar18', width / 2, -10),
          text('我方', width / 2, -10, styles.note, 'centre'),
        ),
        text(name, left, CAMPS.height / 2, styles.title),
        label(`numberLabel${i + 1}`, left + 40, 40, styles.note),
        label(`scoreLabel${i + 1}`, left + 40, 16, styles.text),
      ]
    }),
  ),
)
