import { background, type Items, image, label } from './notation'
import { GAP, textButton } from './parts'
import { PAGE } from './sidePage'
import { styles } from './styles'

const WIDTH = 146

/** The area for the seventh day, to the right of the other six. */
export const lastDay = { x: PAGE.x + 3 * (WIDTH + GAP), width: PAGE.width - 3 * (WIDTH + GAP) }

/** The gifts of six days, in two rows. Until the day comes, a text is shown in place of the button. */
export function dayBoxes(height: number, textName: string): Items {
  return [1, 2, 3, 4, 5, 6].map(day => {
    const left = PAGE.x + ((day - 1) % 3) * (WIDTH + GAP)
    const bottom = PAGE.y + (day > 3 ? 0 : height + GAP)
    const x = left + WIDTH / 2
    return [
      background('board/ui_innerBoard', left, bottom, WIDTH, height),
      label(`titleLabel${day}`, x, bottom + height - 23, styles.text, 'centre'),
      image(`cell${day}`, 'cell/ui_cell1', x, bottom + height / 2 + 14),
      textButton(`getBtn${day}`, x, bottom + 38, { width: 122, kind: 'main' }),
      label(`${textName}${day}`, x, bottom + 38, styles.note, 'centre'),
      image(`hasGotFlag${day}`, 'flag/ui_acceptedFlag', x, bottom + 40, { scale: 0.9 }),
    ]
  })
}
