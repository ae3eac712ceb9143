import { label, panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [720, 560]
/** The x of the captions above the columns of `clubRequteInfoItem`. */
const CAPTION_X = [130, 280, 386, 554]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  CAPTION_X.map((x, i) => label(`cotent${i + 1}`, x, 472, styles.note, 'centre')),
  innerBoard(MARGIN, 98, WIDTH - 2 * MARGIN, 356),
  tiles('listView', MARGIN + 8, 106, WIDTH - 2 * MARGIN - 16, 340),
  textButton('jujueBtn__1', 250, 54, { width: 180 }),
  textButton('outBtn__1', 470, 54, { width: 180, kind: 'main' }),
)
