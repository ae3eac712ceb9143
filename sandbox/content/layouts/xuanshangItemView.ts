import { BOSS_CARD, bossCard } from './kit/bossPage'
import { box, cellRow, image, label } from './kit/notation'
import { styles } from './kit/styles'

const { width: WIDTH, middle: MIDDLE } = BOSS_CARD
const BUTTON_WIDTH = 126

export default bossCard(
  'bg',
  [1, 2, 3, 4, 5].map(i => image(`starIcon${i}`, 'icon/ui_startIcon0', MIDDLE + 44 * (i - 3), 242)),
  cellRow('cellBg', 3, 142, 163, 87),
  box('freshBtn', 'btn/ui_btn1_1', 10, 28, BUTTON_WIDTH + 10, 55),
  image('moneyIcon', 'icon/ui_moneyIcon1', 40, 56),
  label('titleLabel1', 70, 56, { ...styles.heading, fontSize: 20 }, 'centre'),
  box('fightBtn', 'btn/ui_btn1_2', WIDTH - BUTTON_WIDTH - 8, 28, BUTTON_WIDTH, 55),
  label('titleLabel2', WIDTH - BUTTON_WIDTH / 2 - 8, 56, styles.heading, 'centre', { text: '挑 战' }),
  image('complateIcon', 'flag/ui_killedFlag', MIDDLE, 56),
)
