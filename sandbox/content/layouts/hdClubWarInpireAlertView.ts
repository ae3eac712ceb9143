import { group, panel, text } from './kit/notation'
import { MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [912, 500]
/** The client puts the second column at this distance from the first. */
const COLUMN_SPACING = 438

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '鼓舞'),
  text('家族鼓舞', MARGIN + 213, 410, styles.heading, 'centre'),
  text('个人鼓舞', MARGIN + COLUMN_SPACING + 213, 410, styles.heading, 'centre'),
  group('itemView', MARGIN, MARGIN, COLUMN_SPACING * 2, 360),
)
