import { type Items, image, imageSlot, label, panel } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [904, 616]
const PAGE = { width: 420, height: 520 }
const CELL = { pitch: 94, size: 82, top: 300 }

/** One of the two kinds of hunts, with the twelve items that the pet may find. */
function hunt(number: 1 | 2, x: number, caption: string, kind: 'main' | 'danger'): Items {
  const middle = x + PAGE.width / 2
  return [
    innerBoard(x, MARGIN, PAGE.width, PAGE.height),
    imageSlot(`titleImg${number}`, middle, 494),
    label(`awardTitile${number}_1`, x + 20, 426, styles.note, 'left', { text: '可能带回：' }),
    label(`awardTitile${number}_2`, x + PAGE.width - 20, 426, styles.note, 'right', { text: '随机一种' }),
    Array.from({ length: 12 }, (_, i) => {
      const [cellX, cellY] = [x + 28 + (i % 4) * CELL.pitch, CELL.top + 24 - Math.floor(i / 4) * 88]
      return image(`cell${number}_${i + 1}`, 'cell/ui_cell1', cellX + CELL.size / 2, cellY + CELL.size / 2)
    }),
    label(`huntTime${number}`, x + 20, 102, styles.text),
    textButton(`huntBtn${number}`, x + PAGE.width - 100, 66, {
      caption,
      width: 168,
      kind,
      captionName: `btnTitle${number}`,
    }),
  ]
}

const RIGHT = MARGIN + PAGE.width + 16

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '灵宠狩猎'),
  hunt(1, MARGIN, '免费狩猎', 'main'),
  hunt(2, RIGHT, '钻石狩猎', 'danger'),
  image('moneyIcon', 'icon/ui_moneyIcon1', RIGHT + 36, 62),
  label('priceLabel', RIGHT + 60, 62, styles.heading),
)
