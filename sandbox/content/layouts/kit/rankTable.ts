import { box, type Items, image, label, panel, tiles } from './notation'
import { PAGE } from './sidePage'
import { styles } from './styles'

const [WIDTH, HEIGHT, ROW] = [PAGE.width, 500, 70]
const CAPTIONS = 40
/** Of the place, and of the name that follows it. */
const PLACE = 44

/** Where the columns behind the place have their middles, and how wide a text in them may get. */
type Columns = readonly (readonly [x: number, room: number])[]

/** The columns of a ranking: its captions, its rows, and the player's own row at the foot. */
export function rankTable(columns: Columns) {
  const captions = columns.map(([x], i) => label(`title${i + 1}`, '', x, HEIGHT - 18, styles.note, 'centre'))
  return panel(
    WIDTH,
    HEIGHT,
    captions,
    tiles('scrollView__1', 0, ROW + 8, WIDTH, HEIGHT - ROW - CAPTIONS - 8),
    label('tipsLabel', '', WIDTH / 2, HEIGHT / 2, styles.text, 'centre'),
  )
}

export function rankRow(names: readonly string[], columns: Columns, ...more: Items) {
  return panel(
    WIDTH,
    ROW,
    box('', 'board/ui_innerBoard', 0, 0, WIDTH, ROW),
    image('rankImg', '', PLACE, ROW / 2),
    label('rankLabel', '', PLACE, ROW / 2, styles.heading, 'centre'),
    names.map((name, i) => {
      const [x, room] = columns[i]!
      return label(name, '', x, ROW / 2, styles.text, 'centre', { room })
    }),
    more,
  )
}

export const wideColumns: Columns = [
  [155, 150],
  [295, 120],
  [408, 96],
  [502, 84],
  [594, 96],
]
export const narrowColumns: Columns = [
  [155, 150],
  [300, 130],
  [416, 100],
  [527, 112],
]
