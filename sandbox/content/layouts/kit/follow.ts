import { box, type Items, label, list } from './notation'
import { GAP, line } from './parts'
import { styles } from './styles'

/** Of the boards at the left edge, which leave the middle of the map free. */
export const FOLLOW_WIDTH = 262
export const FOLLOW_ROW_HEIGHT = 30

const COLUMNS = { rank: 22, name: 44, value: 246 }
const column = { ...styles.text, fontSize: 20 }
/** Behind five characters. */
const VALUE_X = 118

const LINE_HEIGHT = 30
/** From the upper edge to the first line, and from the last one to the lower edge. */
const LINES_MARGIN = 10

/** How high a board with so many lines is. */
export const linesHeight = (count: number) => count * LINE_HEIGHT + 2 * LINES_MARGIN

/** A board of values, each behind what it is: `[['剩余时间：', 'infoLabel1'], …]`. The first line is the upper one. */
export function followLines(
  lines: readonly (readonly [tip: string, name: string, tipName?: string])[],
  height = linesHeight(lines.length),
): Items {
  return [
    box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, height, { opacity: 215 }),
    lines.map(([tip, name, tipName = ''], i) => {
      const y = height - LINES_MARGIN - (i + 0.5) * LINE_HEIGHT
      return [label(tipName, tip, GAP, y, styles.note), label(name, '', VALUE_X, y, column, 'left')]
    }),
  ]
}

/** The board at the left edge, with what it is about in its first line. */
export function followBoard(height: number, title = '', titleName = 'titleLabel'): Items {
  return [
    box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, height, { opacity: 215 }),
    label(
      titleName,
      title,
      FOLLOW_WIDTH / 2,
      height - 20,
      { ...styles.note, color: styles.heading.color },
      'centre',
      { room: FOLLOW_WIDTH - 2 * GAP },
    ),
    line(FOLLOW_WIDTH / 2, height - 38, FOLLOW_WIDTH - 2 * GAP),
  ]
}

/** Rank, name and a value, by the names that the panel or its rows look for. The name leaves room for the value. */
export function rankColumns(
  rank: string,
  name: string,
  value: string,
  { y = FOLLOW_ROW_HEIGHT / 2, value: right = COLUMNS.value, valueRoom = 44 } = {},
): Items {
  return [
    label(rank, '', COLUMNS.rank, y, column, 'centre'),
    label(name, '', COLUMNS.name, y, column, 'left', { room: right - COLUMNS.name - valueRoom }),
    label(value, '', right, y, column, 'right'),
  ]
}

/** Behind values that end further left. */
export function livesColumn(name: string, y = FOLLOW_ROW_HEIGHT / 2) {
  return label(name, '', COLUMNS.value + 4, y, column, 'right')
}

/** The list of ranks between the title and the own rank, which stands below a line. */
export function rankList(name: string, height: number): Items {
  return [
    list(name, 0, FOLLOW_ROW_HEIGHT + GAP, FOLLOW_WIDTH, height - FOLLOW_ROW_HEIGHT - GAP - 40),
    line(FOLLOW_WIDTH / 2, FOLLOW_ROW_HEIGHT + GAP / 2, FOLLOW_WIDTH - 2 * GAP),
  ]
}

/** Who leads in an event, with the own row below. */
export function scoreBoard(height: number): Items {
  return [
    followBoard(height),
    rankList('rankPanel', height),
    rankColumns('myRankLabel', 'myNameLabel', 'myScoreLabel', { y: 20 }),
  ]
}
