import { box, image, label, panel, picture, within } from './kit/notation'
import { styles } from './kit/styles'

const HEIGHT = 66
const SLOT_WIDTH = 150
const GAP = 12
const PLUS_BUTTON_WIDTH = 66

// Shown to the left of a window's close button. The slots are numbered from right to left.
export default panel(
  3 * (SLOT_WIDTH + GAP) + PLUS_BUTTON_WIDTH,
  HEIGHT,
  [1, 2, 3].map(slot => {
    const x = (3 - slot) * (SLOT_WIDTH + GAP)
    return [
      box(`bg${slot}__1`, 'board/ui_board3', x, HEIGHT / 2 - 20, SLOT_WIDTH, 40),
      image(`moneyIcon${slot}`, `icon/ui_moneyIcon${slot}`, x + 20, HEIGHT / 2),
      label(`money${slot}Label`, x + SLOT_WIDTH - 10, HEIGHT / 2, styles.text, 'right', { room: 102 }),
    ]
  }),
  // The touch area is larger than the plus sign.
  within(
    box('plusBtn', 'board/ui_alphaBoard', 3 * (SLOT_WIDTH + GAP), 0, PLUS_BUTTON_WIDTH, HEIGHT),
    picture('btn/ui_addBtn', PLUS_BUTTON_WIDTH / 2, HEIGHT / 2),
  ),
)
