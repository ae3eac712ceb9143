import { background, group, imageSlot, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [636, 88]
const MIDDLE = HEIGHT / 2
/** The area for the price and the button, or for the requirement that the club does not meet. */
const ENTRY_AREA = [318, 0, WIDTH - 318, HEIGHT] as const

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  imageSlot('typeImg', 72, MIDDLE, { scale: 0.9 }),
  label('typeDel', 148, MIDDLE + 16, styles.heading),
  label('awardLabel', 148, MIDDLE - 18, styles.note),
  group(
    'btnLayer',
    ...ENTRY_AREA,
    label('spentNum', 8, MIDDLE, styles.text),
    textButton('OKBtn__1', 246, MIDDLE, { width: 120, kind: 'main' }),
  ),
  group(
    'tipLayer',
    ...ENTRY_AREA,
    label('label1', 8, MIDDLE, styles.note),
    label('label2', 8, MIDDLE, styles.note),
    label('label3', 108, MIDDLE, styles.text),
  ),
)
