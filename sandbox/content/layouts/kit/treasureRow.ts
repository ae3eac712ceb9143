import { background, cellRow, image, imageSlot, label, panel, picture } from './notation'
import { textButton } from './parts'
import { PAGE_LAYOUT } from './sidePage'
import { styles } from './styles'

const HEIGHT = 98
const MIDDLE = HEIGHT / 2
const BUTTON_X = 608

/** A treasure box of the club with its contents and a button. With a `noteName` there is a label above the contents. */
export function treasureRow(noteName?: string) {
  const y = noteName ? 36 : MIDDLE
  return panel(
    PAGE_LAYOUT.width,
    HEIGHT,
    background('board/ui_board7', 0, 0, PAGE_LAYOUT.width, HEIGHT),
    picture('cell/ui_cell1', 50, MIDDLE, { scale: 0.95 }),
    imageSlot('icon', 50, MIDDLE, { scale: 1.1 }),
    label('nameLabel', 98, 74, styles.text, 'left', { room: 110 }),
    label('time_label', 98, 24, styles.note),
    cellRow('cell', 5, 368, y, 64, { scale: 0.74 }),
    textButton('messagebtn', BUTTON_X, MIDDLE, { captionName: 'btnLabel', width: 152, kind: 'main' }),
    image('moneyIcon', 'icon/ui_moneyIcon1', BUTTON_X - 56, MIDDLE, { scale: 0.8 }),
    noteName ? label(noteName, 210, 82, styles.small, 'left', { room: 312 }) : [],
  )
}
