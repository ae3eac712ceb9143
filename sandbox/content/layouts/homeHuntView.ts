import { type Items, image, imageSlot, label, panel } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [904, 616]
const PAGE = { width: 420, height: 520 }
/** The middle of the first cell, from the lower left corner of its page, and the distances to the next ones. */
const CELLS = { x: 69, y: 365, columnWidth: 94, rowHeight: 88 }

interface Hunt {
  number: 1 | 2
  /** The left edge of the page. */
  x: number
  caption: string
  kind: 'main' | 'danger'
}

/** The page of one of the two kinds of hunts, with the twelve items that the pet may find. */
function huntPage({ number, x, caption, kind }: Hunt): Items {
  const middle = x + PAGE.width / 2
  const right = x + PAGE.width - 20
  return [
    innerBoard(x, MARGIN, PAGE.width, PAGE.height),
    imageSlot(`titleImg${number}`, middle, 494),
    label(`awardTitile${number}_1`, x + 20, 426, styles.note, 'left', { text: '可能带回：' }),
    label(`awardTitile${number}_2`, right, 426, styles.note, 'right', { text: '随机一种' }),
    Array.from({ length: 12 }, (_, i) => {
      const cellX = x + CELLS.x + (i % 4) * CELLS.columnWidth
      const cellY = CELLS.y - Math.floor(i / 4) * CELLS.rowHeight
      return image(`cell${number}_${i + 1}`, 'cell/ui_cell1', cellX, cellY)
    }),
    label(`huntTime${number}`, x + 20, 102, styles.text),
    textButton(`huntBtn${number}`, right - 80, 66, {
      caption,
      captionName: `btnTitle${number}`,
      width: 168,
      kind,
    }),
  ]
}

const PAID_HUNT_X = MARGIN + PAGE.width + 16

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '灵宠狩猎'),
  huntPage({ number: 1, x: MARGIN, caption: '免费狩猎', kind: 'main' }),
  huntPage({ number: 2, x: PAID_HUNT_X, caption: '钻石狩猎', kind: 'danger' }),
  image('moneyIcon', 'icon/ui_moneyIcon1', PAID_HUNT_X + 36, 62),
  label('priceLabel', PAID_HUNT_X + 60, 62, styles.heading),
)
