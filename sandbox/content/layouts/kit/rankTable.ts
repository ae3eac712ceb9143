import { background, type Items, imageSlot, label, panel, tiles } from './notation'
import { PAGE } from './sidePage'
import { styles } from './styles'

const [WIDTH, HEIGHT, ROW_HEIGHT] = [PAGE.width, 500, 70]
const CAPTIONS_HEIGHT = 40
/** The x of the rank. */
const RANK_X = 44

/** The columns after the rank: the x of their middle, and the width of their texts. */
type Columns = readonly (readonly [x: number, room: number])[]

/** A ranking with its captions. The space at the bottom is for the player's own row. */
export function rankTable(columns: Columns) {
  const captions = columns.map(([x], i) => label(`title${i + 1}`, x, HEIGHT - 18, styles.note, 'centre'))
  return panel(
    WIDTH,
    HEIGHT,
    captions,
    tiles('scrollView__1', 0, ROW_HEIGHT + 8, WIDTH, HEIGHT - ROW_HEIGHT - CAPTIONS_HEIGHT - 8),
    label('tipsLabel', WIDTH / 2, HEIGHT / 2, styles.text, 'centre'),
  )
}

export function rankRow(names: readonly string[], columns: Columns, ...more: Items) {
  return panel(
    WIDTH,
    ROW_HEIGHT,
    background('board/ui_innerBoard', 0, 0, WIDTH, ROW_HEIGHT),
    imageSlot('rankImg', RANK_X, ROW_HEIGHT / 2),
    label('rankLabel', RANK_X, ROW_HEIGHT / 2, styles.heading, 'centre'),
    names.map((name, i) => {
      const [x, room] = columns[i]!
      return label(name, x, ROW_HEIGHT / 2, styles.text, 'centre', { room })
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
