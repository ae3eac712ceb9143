import { box, type Items, label, list } from './notation'
import { GAP, line } from './parts'
import { styles } from './styles'

/** The width of follow panels, which leave the middle of the map free. */
export const FOLLOW_WIDTH = 262
export const FOLLOW_ROW_HEIGHT = 30

/** The x of the rank's middle, of the left edge of the name, and of the right edge of the value. */
const COLUMNS = { rank: 22, name: 44, value: 246 }
/** The x of a value after a caption of five characters. */
const VALUE_X = 118

const LINE_HEIGHT = 30
/** The space above the first line and below the last one. */
const LINES_MARGIN = 10

/** The height of a board with this many lines. */
export const linesHeight = (count: number) => count * LINE_HEIGHT + 2 * LINES_MARGIN

interface Line {
  /** Lines without a caption have a label, whose text the panel's code sets. */
  caption?: string
  captionName?: string
  /** The name of the label for the value. */
  value: string
}

/** A board of values, each after its caption. */
export function followLines(lines: readonly Line[], height = linesHeight(lines.length)): Items {
  return [
    box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, height, { opacity: 215 }),
    lines.map(({ caption, captionName = '', value }, i) => {
      const y = height - LINES_MARGIN - (i + 0.5) * LINE_HEIGHT
      return [
        label(captionName, GAP, y, styles.note, 'left', { text: caption }),
        label(value, VALUE_X, y, styles.small),
      ]
    }),
  ]
}

/** The height of the title, with the line below it. It is low, because some boards end close below a menu icon. */
const TITLE_HEIGHT = 33

interface FollowBoardOptions {
  /** Boards without a title have the label `titleName`, whose text the panel's code sets. */
  title?: string
  titleName?: string
}

/** The board of a follow panel, with a title. */
export function followBoard(
  height: number,
  { title, titleName = title ? '' : 'titleLabel' }: FollowBoardOptions = {},
): Items {
  const titleStyle = { ...styles.note, color: styles.heading.color }
  const titleLook = { text: title, room: FOLLOW_WIDTH - 2 * GAP }
  return [
    box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, height, { opacity: 215 }),
    label(titleName, FOLLOW_WIDTH / 2, height - TITLE_HEIGHT / 2, titleStyle, 'centre', titleLook),
    line(FOLLOW_WIDTH / 2, height - TITLE_HEIGHT + 1, FOLLOW_WIDTH - 2 * GAP),
  ]
}

interface RankColumnOptions {
  y?: number
  /** The right edge of the value. */
  valueX?: number
  /** The space for the value. Longer names are shrunk to leave it free. */
  valueRoom?: number
}

/** The labels for a player's rank, his name, and his score or damage. */
export function rankColumns(
  names: { rank: string; name: string; value: string },
  { y = FOLLOW_ROW_HEIGHT / 2, valueX = COLUMNS.value, valueRoom = 44 }: RankColumnOptions = {},
): Items {
  return [
    label(names.rank, COLUMNS.rank, y, styles.small, 'centre'),
    label(names.name, COLUMNS.name, y, styles.small, 'left', { room: valueX - COLUMNS.name - valueRoom }),
    label(names.value, valueX, y, styles.small, 'right'),
  ]
}

/** A fourth column, for the lives that a player has left. The values before it have to end further to the left. */
export function livesColumn(name: string, y = FOLLOW_ROW_HEIGHT / 2) {
  return label(name, COLUMNS.value + 4, y, styles.small, 'right')
}

/** The list of players below the title, and the line that separates it from the player's own row. */
export function rankList(name: string, height: number): Items {
  return [
    list(name, 0, FOLLOW_ROW_HEIGHT + GAP, FOLLOW_WIDTH, height - FOLLOW_ROW_HEIGHT - GAP - TITLE_HEIGHT),
    line(FOLLOW_WIDTH / 2, FOLLOW_ROW_HEIGHT + GAP / 2, FOLLOW_WIDTH - 2 * GAP),
  ]
}

/** The ranking of an event, with the player's own row at the bottom. */
export function scoreBoard(height: number): Items {
  return [
    followBoard(height),
    rankList('rankPanel', height),
    rankColumns({ rank: 'myRankLabel', name: 'myNameLabel', value: 'myScoreLabel' }, { y: 20 }),
  ]
}
