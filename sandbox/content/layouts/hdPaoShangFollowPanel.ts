import { countLayer } from './kit/countLayer'
import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { button, group, image, panel, paragraph, text, within } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 150
const BUTTON_SIZE = 100

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, { title: '天宫跑商' }),
  paragraph('desLabel', GAP, GAP, FOLLOW_WIDTH - 2 * GAP, HEIGHT - 44 - GAP, styles.small),
  within(
    group('skillLayer', 0, 0, BUTTON_SIZE, BUTTON_SIZE),
    // To the left of the skill buttons
    button('skillIcon', 'icon/ui_deliverIcon', 24, BUTTON_SIZE / 2),
    image('skillBar', 'bar/ui_bar18', 24, 4, { scaleX: 1.15 }),
    text('前往交货', 24, 4, styles.text, 'centre'),
  ),
  countLayer,
)
