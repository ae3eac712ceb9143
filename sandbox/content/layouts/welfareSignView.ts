import { box, image, label, paragraph } from './kit/notation'
import { GAP, textButton } from './kit/parts'
import { PAGE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

const DAYS = [1, 2, 3, 4, 5, 6]
const DAY = { width: 146, height: 206 }
const SUNDAY = { x: PAGE.x + 3 * (DAY.width + GAP), width: PAGE.width - 3 * (DAY.width + GAP) }
const MIDDLE = SUNDAY.x + SUNDAY.width / 2

// Three days above three, and Sunday beside them.
export default sidePage(
  'titileBg',
  DAYS.map(day => {
    const left = PAGE.x + ((day - 1) % 3) * (DAY.width + GAP)
    const bottom = PAGE.y + (day > 3 ? 0 : DAY.height + GAP)
    const x = left + DAY.width / 2
    return [
      box('', 'board/ui_innerBoard', left, bottom, DAY.width, DAY.height),
      label(`titleLabel${day}`, '', x, bottom + 182, styles.text, 'centre'),
      image(`cell${day}`, 'cell/ui_cell1', x, bottom + 118),
      textButton(`getBtn${day}`, '', x, bottom + 40, 122, 'main', `btnLabel${day}`),
      label(`tipsLabel${day}`, '', x, bottom + 40, styles.note, 'centre'),
      image(`hasGotFlag${day}`, 'flag/ui_acceptedFlag', x, bottom + 42, { scale: 0.9 }),
    ]
  }),
  box('', 'board/ui_innerBoard', SUNDAY.x, PAGE.y, SUNDAY.width, PAGE.height),
  label('titleLabel7', '', MIDDLE, PAGE.y + 392, styles.heading, 'centre'),
  image('cell7', 'cell/ui_cell1', MIDDLE, PAGE.y + 306),
  image('cell8', 'cell/ui_cell1', MIDDLE - 50, PAGE.y + 206),
  image('cell9', 'cell/ui_cell1', MIDDLE + 50, PAGE.y + 206),
  textButton('getBtn7', '', MIDDLE, PAGE.y + 76, 170, 'main', 'btnLabel7'),
  paragraph('tipsLabel7', '', SUNDAY.x + 14, PAGE.y + 40, SUNDAY.width - 28, 90, styles.note, 'centre'),
  image('hasGotFlag7', 'flag/ui_acceptedFlag', MIDDLE, PAGE.y + 84),
)
