import { box, type Items, image, label } from './notation'
import { line, MARGIN } from './parts'
import { styles } from './styles'

/** The board of a tip. The client changes its height; the upper edge stays in place. */
export function tipBoard(width: number, height: number, name = '') {
  return box(name, 'board/ui_board6', 0, 0, width, height, { anchor: [0, 1] })
}

/** The head of a tip about an item: its cell ("cellBg"), its name, and a second label below it. */
export function tipHead(width: number, height: number, secondName: string): Items {
  const top = height - 22
  return [
    image('cellBg', 'cell/ui_cell1', 65, top - 41),
    label('nameLabel', 118, top - 20, styles.heading, 'left', { room: width - 118 - MARGIN }),
    label(secondName, 118, top - 52, { ...styles.note, fontSize: 18 }),
    line(width / 2, top - 94, width - 2 * MARGIN),
  ]
}
