import { BOSS_CARD, bossCard } from './kit/bossPage'
import { box, cellRow, image, imageSlot, label, picture, within } from './kit/notation'
import { styles } from './kit/styles'

const { height: HEIGHT, middle: MIDDLE } = BOSS_CARD
const BUTTON = { y: 46, width: 190, height: 55 }
const challengeButton = (name: string) =>
  box(
    name,
    'btn/ui_btn1_2',
    MIDDLE - BUTTON.width / 2,
    BUTTON.y - BUTTON.height / 2,
    BUTTON.width,
    BUTTON.height,
  )

export default bossCard(
  'itemBg',
  image('tuiJianFlag', 'flag/ui_tuiJianFlag', 38, HEIGHT - 26),
  [1, 2, 3].map(i => imageSlot(`tipImg${i}`, 54 + 88 * (i - 1), 258, { scale: 0.95 })),
  label('desLabel1', 20, 222, styles.note),
  label('conditionLabel', 128, 222, styles.small),
  label('desLabel2', 20, 192, styles.note),
  label('timeLabel', 128, 192, styles.small),
  cellRow('cell', 3, 142, 129, 87),
  within(challengeButton('freeBtn__1'), label('btnLabel', BUTTON.width / 2, 28, styles.heading, 'centre')),
  within(
    challengeButton('payBtn__1'),
    picture('icon/ui_moneyIcon1', 66, 28),
    label('priceLabel2', 92, 28, styles.heading, 'left', { text: '?' }),
  ),
)
