import { box, type Items, label, list } from './notation'
import { GAP, line } from './parts'
import { styles } from './styles'

/** The width of follow panels, which leave the middle of the map free. */
export const FOLLOW_WIDTH = 262
export const FOLLOW_ROW_HEIGHT = 30

const COLUMNS = { rank: 22, name: 44, value: 246 }
const columnStyle = { ...styles.text, fontSize: 20 }
/** The x of a value after a caption of five characters. */
const VALUE_X = 118

const LINE_HEIGHT = 30
/** The space above the first line and below the last one. */
const LINES_MARGIN = 10

/** The height of a board with this many lines. */
export const linesHeight = (count: number) => count * LINE_HEIGHT + 2 * LINES_MARGIN

/** A board of values, each after its caption: `[['剩余时间：', 'infoLabel1'], …]`. */
export function followLines(
  lines: readonly (readonly [tip: string, name: string, tipName?: string])[],
  height = linesHeight(lines.length),
): Items {
  return [
    box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, height, { opacity: 215 }),
    lines.map(([tip, name, tipName = ''], i) => {
      const y = height - LINES_MARGIN - (i + 0.5) * LINE_HEIGHT
      return [label(tipName, tip, GAP, y, styles.note), label(name, '', VALUE_X, y, columnStyle, 'left')]
    }),
  ]
}

/** The board of a follow panel, with a title. */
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

/** Labels for a player's rank, name and value. Long names shrink to leave `valueRoom` for the value. */
export function rankColumns(
  rank: string,
  name: string,
  value: string,
  { y = FOLLOW_ROW_HEIGHT / 2, value: right = COLUMNS.value, valueRoom = 44 } = {},
): Items {
  return [
    label(rank, '', COLUMNS.rank, y, columnStyle, 'centre'),
    label(name, '', COLUMNS.name, y, columnStyle, 'left', { room: right - COLUMNS.name - valueRoom }),
    label(value, '', right, y, columnStyle, 'right'),
  ]
}

/** A fourth column, for the lives that a player has left. It needs values that end further to the left. */
export function livesColumn(name: string, y = FOLLOW_ROW_HEIGHT / 2) {
  return label(name, '', COLUMNS.value + 4, y, columnStyle, 'right')
}

/** The list of players below the title, and the line that separates it from the player's own row. */
export function rankList(name: string, height: number): Items {
  return [
    list(name, 0, FOLLOW_ROW_HEIGHT + GAP, FOLLOW_WIDTH, height - FOLLOW_ROW_HEIGHT - GAP - 40),
    line(FOLLOW_WIDTH / 2, FOLLOW_ROW_HEIGHT + GAP / 2, FOLLOW_WIDTH - 2 * GAP),
  ]
}

/** The ranking of an event, with the player's own row at the bottom. */
export function scoreBoard(height: number): Items {
  return [
    followBoard(height),
    rankList('rankPanel', height),
    rankColumns('myRankLabel', 'myNameLabel', 'myScoreLabel', { y: 20 }),
  ]
}
