import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { button, image, label, panel, text } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 230
const TREASURE_BOXES = [
  { name: 1, title: '铜宝箱', x: 72 },
  { name: 3, title: '金宝箱', x: FOLLOW_WIDTH - 72 },
]

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, { titleName: 'layerLabel' }),
  text('积分', GAP, HEIGHT - 60, styles.note),
  label('scoreLabel', 64, HEIGHT - 60, styles.text),
  button('tipsBtn', 'btn/ui_helpBtn', FOLLOW_WIDTH - 24, HEIGHT - 60, { scale: 0.7 }),
  TREASURE_BOXES.map(({ name, title, x }) => [
    text(title, x, 130, styles.note, 'centre'),
    image(`boxIcon${name}`, name === 1 ? 'icon/ui_boxIcon21' : 'icon/ui_boxIcon4', x, 82),
    label(`conditionLabel${name}`, x, 24, styles.note, 'centre'),
    label(`keyCountLabel${name}`, x + 62, 56, styles.text, 'right', { zorder: 3 }),
  ]),
)
