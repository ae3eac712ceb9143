import { box, group, image, label } from './kit/notation'
import { GAP, textButton } from './kit/parts'
import { PAGE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

const DAYS = [1, 2, 3, 4, 5, 6]
const DAY = { width: 146, height: 188 }
const LAST = { x: PAGE.x + 3 * (DAY.width + GAP), width: PAGE.width - 3 * (DAY.width + GAP) }
const MIDDLE = LAST.x + LAST.width / 2
const TOP = PAGE.y + PAGE.height

export default sidePage(
  'titileBg',
  label('', '活动剩余时间：', PAGE.x + 230, TOP - 16, styles.text, 'right'),
  label('timeLabel', '', PAGE.x + 240, TOP - 16, styles.heading),
  DAYS.map(day => {
    const left = PAGE.x + ((day - 1) % 3) * (DAY.width + GAP)
    const bottom = PAGE.y + (day > 3 ? 0 : DAY.height + GAP)
    const x = left + DAY.width / 2
    return [
      box('', 'board/ui_innerBoard', left, bottom, DAY.width, DAY.height),
      label(`titleLabel${day}`, '', x, bottom + 166, styles.text, 'centre'),
      image(`cell${day}`, 'cell/ui_cell1', x, bottom + 108),
      textButton(`getBtn${day}`, '', x, bottom + 36, 122, 'main'),
      label(`btnLabel${day}`, '', x, bottom + 36, styles.note, 'centre'),
      image(`hasGotFlag${day}`, 'flag/ui_acceptedFlag', x, bottom + 38, { scale: 0.9 }),
    ]
  }),
  box('', 'board/ui_innerBoard', LAST.x, PAGE.y, LAST.width, PAGE.height),
  image('characterBg', '', MIDDLE, PAGE.y + 262, { scale: 0.96 }),
  group('characterView', MIDDLE - 100, PAGE.y + 190, 1, 1),
  label('titleLabel7', '', MIDDLE, TOP - 22, styles.heading, 'centre'),
  [7, 8, 9].map(i => image(`cell${i}`, 'cell/ui_cell1', MIDDLE + (i - 8) * 68, PAGE.y + 106, { scale: 0.8 })),
  textButton('getBtn7', '', MIDDLE, PAGE.y + 38, 160, 'main'),
  label('btnLabel7', '', MIDDLE, PAGE.y + 38, styles.note, 'centre'),
  image('hasGotFlag7', 'flag/ui_acceptedFlag', MIDDLE, PAGE.y + 40),
)
