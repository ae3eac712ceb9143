import { imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 500]
const MIDDLE = WIDTH / 2

/** The token before and after its upgrade. */
const tokens = [1, 2].map(place => ({ place, x: MIDDLE + 290 * (place - 1.5) }))

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  innerBoard(MARGIN, 150, WIDTH - 2 * MARGIN, 280),
  picture('btn/ui_rightBtn', MIDDLE, 330),
  tokens.map(({ place, x }) => [
    picture('cell/ui_cell1', x, 340, { scale: 1.5 }),
    imageSlot(`xinWuIcon${place}`, x, 340, { scale: 1.1 }),
    label(`desFightLabel${place}`, x + 30, 238, styles.note, 'right'),
    label(`fightLabel${place}`, x + 34, 238, styles.text),
    label(`xinWuPriceLabel${place}`, x + 30, 200, styles.note, 'right'),
    label(`levelLabel${place}`, x + 34, 200, styles.text),
  ]),
  label('desLabel1', MIDDLE + 40, 118, styles.text, 'right'),
  picture('icon/ui_moneyIcon1', MIDDLE + 62, 118),
  label('priceLabel', MIDDLE + 86, 118, styles.heading),
  textButton('sayNoBtn', 200, 62, { caption: '取消', width: 170, captionName: 'btnLabel1' }),
  textButton('acceptBtn', 440, 62, { caption: '确定', width: 170, kind: 'main', captionName: 'btnLabel2' }),
)
