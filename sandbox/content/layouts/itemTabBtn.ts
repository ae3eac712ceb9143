import { background, bar, box, checkBox, group, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [314, 110]

// An outfit that the player owns shows its stars, and a check box to wear it. All others show how many pieces he has.
export default panel(
  WIDTH,
  HEIGHT,
  box('btnImg', 'board/ui_board7', 0, 3, WIDTH, HEIGHT - 6),
  image('itemCell', 'cell/ui_cell1', 54, 55),
  label('nameLabel', 106, 78, styles.text, 'left', { room: 124 }),
  image('tipImg', 'flag/ui_usingFlag', 268, 88, { scale: 0.9 }),
  image('notGetFlag', 'flag/ui_notGetFlag', 268, 70, { scale: 0.8 }),
  box('checkBoxBtn', 'board/ui_alphaBoard', WIDTH - 76, 6, 72, 72),
  checkBox('checkBox', WIDTH - 38, 42),
  group(
    'livePanel',
    104,
    14,
    150,
    46,
    background('bar/ui_barBg', 0, 0, 130, 20),
    bar('countBar', 'bar/ui_goldBar', 65, 10, 118),
    image('moneyIcon', 'icon/ui_moneyIcon4', 14, 34, { scale: 0.7 }),
    label('moneyLabel', 32, 34, styles.note),
  ),
  group(
    'starPanel',
    104,
    14,
    130,
    40,
    [1, 2, 3, 4, 5].map(star => imageSlot(`starIcon${star}`, star * 26 - 12, 20, { scale: 0.62 })),
  ),
)
