import { background, bar, checkBox, imageSlot, label, panel, paragraph, picture, text } from './kit/notation'
import { innerBoard, line, textButton } from './kit/parts'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

const ROWS = [1, 2, 3, 4, 5, 6, 7]
const [LEFT, RIGHT] = [40, 470]
const WIDTH = 400

// The properties that the furnace gives, and beside them the equipment that it can melt.
export default panel(
  960,
  640,
  moneyCorner,
  imageSlot('bg', 456, 289),
  innerBoard(LEFT, 40, WIDTH, 498),
  label('levelLabel', LEFT + 26, 506, styles.title),
  picture('flag/ui_strengthFlag', LEFT + 190, 506),
  label('combatLabel', LEFT + 230, 506, styles.title),
  background('bar/ui_barBg', LEFT + 24, 452, WIDTH - 48, 24),
  bar('countBar', 'bar/ui_jadeBar', LEFT + WIDTH / 2, 464, WIDTH - 60),
  label('speedLabel', LEFT + WIDTH / 2, 464, styles.small, 'centre'),
  line(LEFT + WIDTH / 2, 428, WIDTH - 48),
  ROWS.map((row, i) => {
    const y = 394 - i * 46
    return [
      label(`proName${row}`, LEFT + 30, y, styles.note),
      label(`proValue${row}`, LEFT + 226, y, styles.text, 'right'),
      label(`proPlusValue${row}`, LEFT + WIDTH - 30, y, styles.gain, 'right'),
    ]
  }),
  innerBoard(RIGHT, 40, WIDTH, 498),
  text('熔炼装备', RIGHT + WIDTH / 2, 506, styles.heading, 'centre'),
  paragraph('descLabel1', RIGHT + 26, 400, WIDTH - 52, 70, styles.note),
  paragraph('descLabel2', RIGHT + 26, 330, WIDTH - 52, 70, styles.note),
  line(RIGHT + WIDTH / 2, 312, WIDTH - 48),
  label('countLabel', RIGHT + 26, 278, styles.text),
  label('countLabel2', RIGHT + 26, 238, styles.text),
  checkBox('checkBox', RIGHT + 46, 180),
  textButton('upBtn', RIGHT + WIDTH / 2, 96, { caption: '熔   炼', width: 200, kind: 'main' }),
)
