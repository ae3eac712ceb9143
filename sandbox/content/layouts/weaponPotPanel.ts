import { background, bar, checkBox, imageSlot, label, panel, paragraph, picture, text } from './kit/notation'
import { innerBoard, line, textButton } from './kit/parts'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

const [PROPERTIES_X, MELTING_X] = [40, 470]
const COLUMN_WIDTH = 400

// The properties that the furnace gives, and beside them the equipment that it can melt.
export default panel(
  960,
  640,
  moneyCorner,
  imageSlot('bg', 456, 289),
  innerBoard(PROPERTIES_X, 40, COLUMN_WIDTH, 498),
  label('levelLabel', PROPERTIES_X + 26, 506, styles.title),
  picture('flag/ui_strengthFlag', PROPERTIES_X + 190, 506),
  label('combatLabel', PROPERTIES_X + 230, 506, styles.title),
  background('bar/ui_barBg', PROPERTIES_X + 24, 452, COLUMN_WIDTH - 48, 24),
  bar('countBar', 'bar/ui_jadeBar', PROPERTIES_X + COLUMN_WIDTH / 2, 464, COLUMN_WIDTH - 60),
  label('speedLabel', PROPERTIES_X + COLUMN_WIDTH / 2, 464, styles.small, 'centre'),
  line(PROPERTIES_X + COLUMN_WIDTH / 2, 428, COLUMN_WIDTH - 48),
  [1, 2, 3, 4, 5, 6, 7].map((row, i) => {
    const y = 394 - i * 46
    return [
      label(`proName${row}`, PROPERTIES_X + 30, y, styles.note),
      label(`proValue${row}`, PROPERTIES_X + 226, y, styles.text, 'right'),
      label(`proPlusValue${row}`, PROPERTIES_X + COLUMN_WIDTH - 30, y, styles.gain, 'right'),
    ]
  }),
  innerBoard(MELTING_X, 40, COLUMN_WIDTH, 498),
  text('熔炼装备', MELTING_X + COLUMN_WIDTH / 2, 506, styles.heading, 'centre'),
  paragraph('descLabel1', MELTING_X + 26, 400, COLUMN_WIDTH - 52, 70, styles.note),
  paragraph('descLabel2', MELTING_X + 26, 330, COLUMN_WIDTH - 52, 70, styles.note),
  line(MELTING_X + COLUMN_WIDTH / 2, 312, COLUMN_WIDTH - 48),
  label('countLabel', MELTING_X + 26, 278, styles.text),
  label('countLabel2', MELTING_X + 26, 238, styles.text),
  checkBox('checkBox', MELTING_X + 46, 180),
  textButton('upBtn', MELTING_X + COLUMN_WIDTH / 2, 96, { caption: '熔   炼', width: 200, kind: 'main' }),
)
