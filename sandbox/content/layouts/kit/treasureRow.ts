import { box, image, label, panel, within } from './notation'
import { SHEET } from './sidePage'
import { styles } from './styles'

const HEIGHT = 98
const MIDDLE = HEIGHT / 2
const CELLS = [1, 2, 3, 4, 5]
const BUTTON = { x: 532, width: 152, height: 55 }

/** A treasure box of the club with its contents and a button. `note` is the name of a label above the contents. */
export function treasureRow(note = '') {
  const y = note ? 36 : MIDDLE
  return panel(
    SHEET.width,
    HEIGHT,
    box('', 'board/ui_board7', 0, 0, SHEET.width, HEIGHT),
    image('icon', '', 50, MIDDLE, { scale: 1.1 }),
    label('nameLabel', '', 98, 74, styles.text, 'left', { room: 110 }),
    label('time_label', '', 98, 24, styles.note),
    CELLS.map(i => image(`cell${i}`, 'cell/ui_cell1', 240 + 64 * (i - 1), y, { scale: 0.74 })),
    within(
      box('messagebtn', 'btn/ui_btn1_2', BUTTON.x, MIDDLE - BUTTON.height / 2, BUTTON.width, BUTTON.height),
      label('btnLabel', '', BUTTON.width / 2, BUTTON.height / 2, styles.heading, 'centre'),
    ),
    image('moneyIcon', 'icon/ui_moneyIcon1', BUTTON.x + 20, MIDDLE, { scale: 0.8 }),
    note ? label(note, '', 210, 82, { ...styles.text, fontSize: 20 }, 'left', { room: 312 }) : [],
  )
}
