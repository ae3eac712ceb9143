import { BOSS_FOOTER_HEIGHT, moneyAndHelp, purchasesLeft } from './kit/bossPage'
import { box, cellRow, group, image, imageSlot, label, panel, within } from './kit/notation'
import { innerBoard, TAB_AREA } from './kit/parts'
import { styles } from './kit/styles'

const { x: LEFT, y: BOTTOM, width, height } = TAB_AREA
const SLOT_WIDTH = width / 3
const CONTENT_Y = BOTTOM + BOSS_FOOTER_HEIGHT
const BACKGROUND_HEIGHT = 244
const BUTTON = { width: 190, height: 55 }

export default panel(
  960,
  640,
  // The picture ends behind the upper edge of the cards, so that the generals stand on its ground.
  imageSlot('bg', LEFT + width / 2, BOTTOM + height - BACKGROUND_HEIGHT / 2),
  innerBoard(LEFT, BOTTOM, width, BOSS_FOOTER_HEIGHT - 6),
  moneyAndHelp,
  purchasesLeft,
  [1, 2, 3].map(slot => {
    const x = LEFT + (slot - 0.5) * SLOT_WIDTH
    const press = box(
      `challengeBtn${slot}__1`,
      'btn/ui_btn1_2',
      x - BUTTON.width / 2,
      CONTENT_Y + 14,
      BUTTON.width,
      BUTTON.height,
    )
    return [
      group(`item${slot}`, x, CONTENT_Y + 292, 0, 0),
      innerBoard(x - SLOT_WIDTH / 2 + 6, CONTENT_Y, SLOT_WIDTH - 12, 236),
      label(`tuiJianLabel${slot}`, x, CONTENT_Y + 212, styles.heading, 'centre'),
      label(`timesLabel${slot}`, x, CONTENT_Y + 180, styles.text, 'centre'),
      cellRow(`cell${slot}`, 3, x, CONTENT_Y + 119, 90),
      within(press, label('btnLabel', BUTTON.width / 2, 28, styles.heading, 'centre')),
      image(`goldIcon${slot}`, 'icon/ui_moneyIcon1', x - 28, CONTENT_Y + 42),
      label(`priceLabel${slot}`, x - 2, CONTENT_Y + 42, styles.heading),
    ]
  }),
)
